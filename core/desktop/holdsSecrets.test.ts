/*
 * Checks which file names count as secret: the last part of the path decides, in upper or lower
 * case.
 */
import { expect, test } from 'vitest';
import { holdsSecrets } from './holdsSecrets.ts';

// A name that marks an example wins over one that marks a secret, so ".env.example" is false;
// ".env.example.local" ends otherwise and is true. Key endings count only at the very end:
// "site.pem.txt" is false.
test.each([
  ['.env', true],
  ['.env.local', true],
  ['.ENV.Production', true],
  ['apps/shop/.env', true],
  ['.env.example.local', true], // a copy that somebody has filled in
  ['.env.example', false],
  ['.env.local.Template', false],
  ['apps/shop/.env.sample', false],
  ['.env/lib/site.py', false], // only the folder is called so
  ['.environment', false],
  ['.envrc', true],
  ['.envrc.example', false],
  ['config/prod.env', true],
  ['Staging.ENV', true],
  ['example.env', false],
  ['prod.sample.env', false],
  ['prod.env.example', false],
  ['prod.env.ts', false],
  ['myenv', false],
  ['keys/site.pem', true],
  ['证书/服务器.KEY', true],
  ['apple.p12', true],
  ['windows.pfx', true],
  ['site.pem.txt', false],
  ['key', false],
  ['monkey', false],
  ['.ssh/id_rsa', true],
  ['id_ed25519', true],
  ['id_ecdsa', true],
  ['id_ed25519_sk', true],
  ['id_dsa', true],
  ['id_rsa.pub', false],
  ['id_ecdsa.pub', false],
  ['my_id_rsa', false],
])('%s: %s', (path, isSecret) => expect(holdsSecrets(path)).toBe(isSecret));
