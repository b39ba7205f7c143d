/** Names of files that keys and passwords are kept in. Systems that ignore case read `.ENV` as well. */
const SECRETS = [/^\.env(\..+)?$/i, /\.(pem|key|p12|pfx)$/i, /^id_(rsa|ed25519)$/i];

/** These only show what such a file looks like. */
const PATTERNS = /\.(example|sample|template)$/i;

/** Whether a file holds secrets by its name, in whatever folder it lies. */
export function holdsSecrets(path: string): boolean {
  const name = path.slice(path.lastIndexOf('/') + 1);
  return !PATTERNS.test(name) && SECRETS.some((pattern) => pattern.test(name));
}
