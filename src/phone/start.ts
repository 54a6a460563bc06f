/** Resolves once the phone's facilities can be called; at once on a phone. `onDejaOuverte`: another tab holds the library. */
export async function preparer(_onDejaOuverte?: () => void): Promise<void> {}
