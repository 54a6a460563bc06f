/**
 * Resolves once the phone's facilities can be called: at once on a phone, while a browser first fetches the SQLite
 * engine and the stored files. `onDejaOuverte` tells that another tab holds the library; the wait ends when it closes.
 */
export async function preparer(_onDejaOuverte?: () => void): Promise<void> {}
