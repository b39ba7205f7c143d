import { randomBytes, scryptSync, timingSafeEqual } from 'node:crypto';

// A low cost: this server guards demo data, and its tests sign in all the time.
const COST = { N: 1024 };
const derive = (password: string, salt: string) => scryptSync(password, salt, 32, COST);

/** "<salt>:<key>", both as text. */
export function hashPassword(password: string, salt: string = randomBytes(16).toString('hex')): string {
  return `${salt}:${derive(password, salt).toString('hex')}`;
}

export function passwordMatches(password: string, hash: string): boolean {
  const [salt = '', key = ''] = hash.split(':');
  return timingSafeEqual(derive(password, salt), Buffer.from(key, 'hex'));
}

/** Nobody guesses it: for sessions, and for links that are mailed. */
export const newToken = () => randomBytes(24).toString('base64url');
