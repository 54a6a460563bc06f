/** A browser keeps its own, and shows them to no page of another site. */
export function effacerLesCookies(): void {}
