/*
 * Turns a failure into a message of Slack blocks and posts it to the relay. Both exported
 * functions fill in defaults and hand post a set of console texts and a function that builds the
 * message; post alone does the sending and deals with what goes wrong. Values pass through
 * redaction before they are cut to length, so that a cut can't leave half a secret that is no
 * longer recognised.
 */
import { present } from '../lib/clock.ts';
import { redactData, redactText } from './redact.ts';

/** Forwards to the chat of the people who run this deployment; a plain file server has none. */
const RELAY = '/slack-api/slack-logger';
/** Slack refuses a message with a longer field. */
const LONGEST_FIELD = 2000;

/**
 * Has the same keys as the texts for API errors, since post takes either set.
 */
const FRONTEND = {
  sent: 'Error sent to Slack successfully',
  refused: 'Failed to send error to Slack:',
  failed: 'Error sending to Slack:',
};
const API = {
  sent: 'API error sent to Slack successfully',
  refused: 'Failed to send API error to Slack:',
  failed: 'Error sending API error to Slack:',
};

interface FrontendError {
  /**
   * Unknown, because anything can be thrown; null and undefined are allowed as well.
   */
  readonly error: unknown;
  readonly url?: string;
  readonly userAgent?: string;
  readonly timestamp?: string;
  readonly userId?: string | number;
  readonly component?: string;
  readonly severity?: string;
}

interface ApiError {
  readonly endpoint: string;
  readonly response?: { readonly status?: number | string; readonly statusText?: string; readonly data?: unknown };
  readonly method?: string;
  readonly timestamp?: string;
  readonly userId?: string | number;
}

/** Tells of a failure in the page. Never rejects; callers don't wait. */
export function sendFrontendErrorAlert({
  error,
  url = location.href,
  userAgent = navigator.userAgent,
  timestamp = new Date(present()).toISOString(),
  userId = 'Unknown',
  component = 'Unknown',
  severity = 'error',
}: FrontendError): Promise<void> {
  // The message is built inside the try of post. If reading the error or redacting throws, that
  // ends as a debug line and not as a rejection.
  return post(FRONTEND, () => {
    // Destructuring null or undefined would throw, so an empty object takes their place and the
    // alert says "Error: Unknown error".
    const { name, message, stack } = (error ?? {}) as Partial<Error>;
    const level = severity.toUpperCase();
    return {
      text: `🚨 Frontend Error Alert - ${level}`,
      blocks: [
        header(`🚨 Frontend Error - ${level}`),
        fields({
          Error: `${name || 'Error'}: ${message || 'Unknown error'}`,
          Component: component,
          URL: url,
          'User ID': userId,
          Timestamp: timestamp,
          'User Agent': cut(userAgent, 100, '...'),
        }),
        code('Stack Trace', redactText(stack || 'No stack trace available'), 2000),
      ],
    };
  });
}

/** Tells of a request that the server refused or never answered. Never rejects; callers don't wait. */
export function sendApiErrorAlert({
  endpoint,
  response,
  method = 'GET',
  timestamp = new Date(present()).toISOString(),
  userId = 'Unknown',
}: ApiError): Promise<void> {
  // Without a response the status reads "Unknown Unknown" and the data block holds the text "No
  // response data".
  return post(API, () => ({
    text: '🔴 API Error Alert',
    blocks: [
      header('🔴 API Error Alert'),
      fields({
        Endpoint: `${method} ${endpoint}`,
        Status: `${response?.status || 'Unknown'} ${response?.statusText || 'Unknown'}`,
        'User ID': userId,
        Timestamp: timestamp,
      }),
      code('Response Data', JSON.stringify(redactData(response ?? 'No response data'), null, 2), 1000),
    ],
  }));
}

/** A failure is told at debug level alone, since a failed alert must never raise another. */
async function post(texts: typeof FRONTEND, message: () => object): Promise<void> {
  try {
    // Fetch rejects when no answer arrives, but resolves for a 404 or 500, hence the look at
    // answer.ok below.
    const answer = await fetch(RELAY, {
      method: 'POST',
      headers: { 'Content-Type': 'application/json' },
      body: JSON.stringify(message()),
    });
    if (answer.ok) console.log(texts.sent);
    else console.debug(texts.refused, answer.status, answer.statusText);
  } catch (error) {
    console.debug(texts.failed, error);
  }
}

function header(text: string) {
  return { type: 'header', text: { type: 'plain_text', text } };
}

/**
 * Keeps the order in which the caller wrote the keys. The limit covers the title and the value
 * together.
 */
function fields(values: Readonly<Record<string, string | number>>) {
  return {
    type: 'section',
    fields: Object.entries(values).map(([name, value]) => ({
      type: 'mrkdwn',
      text: `*${name}:*\n${redactText(String(value))}`.slice(0, LONGEST_FIELD),
    })),
  };
}

/**
 * Cuts the text before it is fenced, so the closing backticks survive however long the text was.
 */
function code(title: string, text: string, longest: number) {
  return {
    type: 'section',
    text: { type: 'mrkdwn', text: `*${title}:*\n\`\`\`${cut(text, longest, '\n... (truncated)')}\`\`\`` },
  };
}

/**
 * The mark is added to the limit, not counted in it: 101 characters with a limit of 100 and "..."
 * give 103.
 */
function cut(text: string, longest: number, mark: string): string {
  return text.length > longest ? text.slice(0, longest) + mark : text;
}
