/** Names of files that keys and passwords are kept in. Systems that ignore case read `.ENV` as well. */
const SECRETS = [
  /^\.env(rc)?(\..+)?$/i,
  /\.(env|pem|key|p12|pfx)$/i,
  /^id_(rsa|dsa|ecdsa|ecdsa_sk|ed25519|ed25519_sk|xmss)$/i, // each kind that `ssh-keygen` makes
];

/** These only show what such a file looks like. */
const PATTERNS = [/\.(example|sample|template)$/i, /(^|[._-])(example|sample|template)\.env$/i];

/** Whether a file holds secrets by its name, in whatever folder it lies. */
export function holdsSecrets(path: string): boolean {
  const name = path.slice(path.lastIndexOf('/') + 1);
  const fits = (pattern: RegExp) => pattern.test(name);
  return !PATTERNS.some(fits) && SECRETS.some(fits);
}
