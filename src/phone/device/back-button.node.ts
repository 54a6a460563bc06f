/** No back button to press in a unit test. */
export function ecouterLeRetour(): () => void {
  return () => {};
}
