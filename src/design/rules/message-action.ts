/** The button of a temporary message. */
export interface ActionDuMessage {
  /** What the button says. */
  action: string;
  faire: () => void;
  /** What can only be done once the reader has let the message go. */
  aLaFin?: () => void;
}
