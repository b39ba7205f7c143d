import { percentDecode } from '../lib/percentDecode.ts';

const GONE = '[redacted]';

/** Paths of pages and requests whose next segment opens something to whoever holds it. */
const SECRET_AFTER = [
  'claim',
  'cli-login/authorize',
  'cli-login/details',
  'clients/invoices',
  'crm/intake',
  'invoice_token',
  'reset-password',
  'share/task',
  'temporary_invoice',
];

/** Fields that are secret wherever they stand: in a record, in its JSON text, in a query or a form. */
const SECRET_FIELDS = [
  '[\\w-]*(?:password|passphrase|secret|token|authorization|otp)',
  'password_confirmation',
  '[\\w-]*(?:api|private|vault|wrapped)[_-]?key',
  'key',
  // What the vault stores, and what it was locked with.
  'encrypted[\\w-]*',
  '(?:[\\w-]*_)?(?:iv|salt|nonce)',
];

/** Fields that are secret in a query alone; elsewhere they name a refusal or a part of a country. */
const SECRET_IN_QUERY = ['code', 'state'];

const anyOf = (patterns: readonly string[]) => `(?:${patterns.join('|')})`;

const FIELD = `(?<![\\w-])${anyOf(SECRET_FIELDS)}`;
const SECRET_FIELD = new RegExp(`^${anyOf(SECRET_FIELDS)}$`, 'i');
const SECRET_PARAMETER = new RegExp(`^${anyOf([...SECRET_FIELDS, ...SECRET_IN_QUERY])}$`, 'i');

const QUERY = /[?#][^\s"'<>]+/g;
const PARAMETER = /([?#&])([^?#&=]+)=([^?#&]*)/g;

/** Each pattern also finds a secret whose end was cut off with the text. */
const SECRETS_IN_TEXT: readonly (readonly [RegExp, string])[] = [
  // A next segment that names a source file belongs to a stack.
  [new RegExp(`(?<![\\w-])(${anyOf(SECRET_AFTER)}/)(?![\\w.-]+\\.[jt]sx?\\b)[^\\s/?#"'<>)]+`, 'gi'), `$1${GONE}`],
  // "password":"…", also within a text that was itself written as JSON: \"password\":\"…\".
  [new RegExp(`(${FIELD}\\\\*["']?\\s*[:=]\\s*)(\\\\*["']).*?(?:(?<!\\\\)\\2|$)`, 'gim'), `$1$2${GONE}$2`],
  // token=…, also as a part of another field: user[token]=…
  [new RegExp(`(${FIELD}(?:[[\\]]|%5[BD])*=)[^\\s&"'<>]+`, 'gi'), `$1${GONE}`],
  // A plain word after it is ordinary language, as in "bearer token".
  [/\b(Bearer\s+)(?![a-z]{1,15}[.,;:!?"')]*(?:\s|$))[^\s"',;)]+/gi, `$1${GONE}`],
  // Signed tokens: base64 of a record, so they all begin alike.
  [/\beyJ[\w-]{8,}(?:\.[\w-]*)*/g, GONE],
];

/** Takes out of a text what would open something to its reader; ids, paths, line numbers and plain words stay. */
export function redactText(text: string): string {
  return SECRETS_IN_TEXT.reduce(
    (rest, [secret, replacement]) => rest.replace(secret, replacement),
    text.replace(QUERY, redactQuery),
  );
}

/** The same for a record, which comes back as JSON would carry it. */
export function redactData(value: unknown): unknown {
  const json = JSON.stringify(value, redactField) as string | undefined;
  return json === undefined ? undefined : JSON.parse(json);
}

/** A list under a secret name stays: it is what the server says about that field of a form. */
function redactField(name: string, value: unknown): unknown {
  if (typeof value !== 'string' && typeof value !== 'number') return value;
  if (SECRET_FIELD.test(name)) return GONE;
  return typeof value === 'string' ? redactText(value) : value;
}

function redactQuery(query: string): string {
  const holdsSecret = [...query.matchAll(PARAMETER)].some(([, , name = '']) => SECRET_PARAMETER.test(name));
  return query.replace(PARAMETER, (whole, before: string, name: string, value: string) => {
    // An e-mail address beside a token tells whom the token is for.
    if (SECRET_PARAMETER.test(name) || (holdsSecret && name === 'email')) return `${before}${name}=${GONE}`;
    // The sign-in page carries the address to return to.
    const inner = percentDecode(value);
    const redacted = redactText(inner);
    return redacted === inner ? whole : `${before}${name}=${encodeURIComponent(redacted)}`;
  });
}
