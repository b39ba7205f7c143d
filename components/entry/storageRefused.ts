/** For somebody whose browser takes no cookies: it refuses every other storage, too, so a session has no place. */
export const STORAGE_REFUSED =
  "Your browser doesn't let this page remember you, so you can't stay signed in. Allow cookies and site data for it, then sign in.";

export const isStorageRefused = (error: unknown): boolean =>
  error instanceof DOMException && error.name === 'SecurityError';
