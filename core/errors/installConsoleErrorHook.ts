import { captureClientError, isCapturing } from './captureClientError.ts';
import { textOf } from './errorText.ts';
import { isChunkLoadError } from './isChunkLoadError.ts';
import { redactData, redactText } from './redact.ts';

interface ConsoleError {
  (...values: unknown[]): void;
  __tlmPatched?: true;
  __tlmOriginal?: ConsoleError;
}

const BATCH_MS = 1000;
const LONGEST_MESSAGE = 500;
const COMPARED = 120;

const NOT_REPORTED = [
  // Reported by those who write it.
  'caught by GlobalErrorHandler',
  '[ErrorBoundary',
  // The person's connection.
  'Failed to fetch',
  'NetworkError when attempting to fetch resource',
  'The network connection was lost',
  'The Internet connection appears to be offline',
  // React's advice to whoever writes the code.
  'validateDOMNesting',
  'In HTML, ',
  'cannot contain a nested',
  'defaultProps',
  'has been renamed, and is not recommended',
  'React does not recognize',
  'Invalid DOM property',
  'unique "key" prop',
  'StrictMode',
  'in strict mode is not recommended',
  'strict-mode tree',
  'createRoot()',
  'ReactDOM.render',
  'act(...)',
];

interface Entry {
  readonly message: string;
  readonly stack: string;
}

let isInstalled = false;
const batch = new Map<string, Entry>();
const reportedElsewhere = new WeakSet<object>();

/** Reports what the page writes to the console as an error. One hook lasts for the page. */
export function installConsoleErrorHook(): void {
  if (isInstalled) return;
  isInstalled = true;
  const original = console.error as ConsoleError;
  if (typeof original !== 'function' || original.__tlmPatched) return;
  const hooked: ConsoleError = (...values) => {
    try {
      original.apply(console, values);
    } catch {
      // Whoever logs must not fail by it.
    }
    try {
      if (isCapturing()) collect(values);
    } catch {
      // Nor by what we make of it.
    }
  };
  hooked.__tlmPatched = true;
  hooked.__tlmOriginal = original;
  console.error = hooked;
}

/** For an error that has a report of its own: React also writes it to the console. */
export function leaveOutOfConsoleReports(error: unknown): void {
  if (typeof error === 'object' && error !== null) reportedElsewhere.add(error);
}

function collect(values: readonly unknown[]): void {
  const opening = openingText(values[0]);
  if (!opening || opening.startsWith('Warning:') || NOT_REPORTED.some((text) => opening.includes(text))) return;
  const error = values.find((value) => value instanceof Error);
  if (error && (reportedElsewhere.has(error) || isChunkLoadError(error))) return;

  // Secrets go before the cut, which could leave half of one unrecognised.
  const message = redactText(error ? error.message : values.map(asText).join(' ')).slice(0, LONGEST_MESSAGE);
  if (!message.trim()) return;
  const key = message.slice(0, COMPARED);
  if (batch.size === 0) setTimeout(flush, BATCH_MS);
  if (!batch.has(key)) batch.set(key, { message, stack: error?.stack ?? '' });
}

async function flush(): Promise<void> {
  const entries = [...batch.values()];
  batch.clear();
  // One after the other, since nothing is captured while a report is on its way.
  for (const entry of entries) await captureClientError({ source: 'console.error', ...entry });
}

function openingText(value: unknown): string {
  if (typeof value === 'string') return value;
  return textOf((value as { message?: unknown } | null | undefined)?.message ?? '');
}

function asText(value: unknown): string {
  if (typeof value !== 'object' || value === null) return textOf(value);
  try {
    return JSON.stringify(redactData(value));
  } catch {
    return textOf(value);
  }
}
