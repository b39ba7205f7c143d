export const INVALID_PASSWORD = 'Invalid password';

/** Says to the person what went wrong. The text of any other error may quote a secret, and is shown to nobody. */
export class VaultError extends Error {}
