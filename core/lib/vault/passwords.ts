const LETTERS = 'abcdefghijklmnopqrstuvwxyz';
const SIMILAR = /[ilLI|1oO0]/g;

export interface PasswordOptions {
  readonly uppercase?: boolean;
  readonly lowercase?: boolean;
  readonly numbers?: boolean;
  readonly symbols?: boolean;
  /** Leaves out characters that people take for others, such as 1 and l. */
  readonly excludeSimilar?: boolean;
}

export function generatePassword(
  length = 20,
  { uppercase = true, lowercase = true, numbers = true, symbols = true, excludeSimilar = true }: PasswordOptions = {},
): string {
  const all = [
    lowercase && LETTERS,
    uppercase && LETTERS.toUpperCase(),
    numbers && '0123456789',
    symbols && '!@#$%^&*()_+-=[]{}|;:,.<>?',
  ];
  const allowed = all.filter(Boolean).join('');
  const alphabet = excludeSimilar ? allowed.replace(SIMILAR, '') : allowed;
  const bytes = crypto.getRandomValues(new Uint8Array(length));
  return Array.from(bytes, (byte) => alphabet.charAt(byte % alphabet.length)).join('');
}

const POINTS: readonly (readonly [RegExp, number])[] = [
  [/^[^]{8}/, 20],
  [/^[^]{12}/, 10],
  [/^[^]{16}/, 10],
  [/[a-z]/, 10],
  [/[A-Z]/, 10],
  [/[0-9]/, 10],
  [/[^A-Za-z0-9]/, 20],
  [/([^])\1\1/, -10],
  [/^[a-z]+$/, -10],
  [/^[0-9]+$/, -10],
];

/** From 0 to 100. */
export function calculatePasswordStrength(password: string | null | undefined): number {
  const matching = POINTS.filter(([pattern]) => pattern.test(password ?? ''));
  return Math.max(
    0,
    matching.reduce((sum, [, points]) => sum + points, 0),
  );
}
