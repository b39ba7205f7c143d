/*
 * Turns the raw body of an outside system's request into the checked fields of a task, with an
 * integration's mapping telling which key holds what. The body is parsed once, then a reader for
 * each mapped field takes its texts and may throw `Unreadable`. Those complaints are gathered by
 * key and thrown as one `Refusal`, so a sender learns of them together. Only then are title and
 * detail put together, the detail as escaped HTML.
 */
import { escapeHtml } from '#core/lib/html.ts';
import { type MappedField, USUAL_KEYS } from '#core/lib/integrations.ts';
import { readDay } from '#core/lib/time.ts';
import type { FieldMapping } from '#core/records/integration.ts';
import { Refusal } from '../../call.ts';
import { Unreadable } from '../../sentFields.ts';

/** What somebody outside has sent for a task. */
interface InboundFields {
  readonly title: string;
  /** HTML. */
  readonly detail: string | null;
  readonly priority: string | undefined;
  readonly due_date: string | undefined;
  readonly email: string | undefined;
  readonly tags: readonly string[];
}

const PRIORITIES = ['new', 'active', 'high', 'regular', 'low', 'hold', 'urgent'];
const LARGEST_BODY = 100_000;
const LONGEST_TITLE = 255;
const LONGEST_TAG = 60;
const MOST_TAGS = 20;

/** Finds the fields of a task in the JSON of an outside system. All in it is text that anybody may have written. */
export function readInbound(body: string, keys: FieldMapping): InboundFields {
  const sent = readObject(body);
  const errors: Record<string, string[]> = {};
  // The `undefined` after a complaint goes no further: the check for errors below throws before
  // the results are used, and the `!` on `subject` and `tags` rest on that.
  const read = <Value>(field: MappedField, reader: (texts: readonly string[]) => Value): Value | undefined => {
    const key = field === 'subject' ? titleKey(keys) : keys[field];
    try {
      return reader(textsOf(sent, key));
    } catch (error) {
      if (!(error instanceof Unreadable)) throw error;
      errors[key] = [`"${key}" ${error.message}`];
      return undefined;
    }
  };

  const subject = read('subject', (texts) => {
    // `textsOf` drops blank texts, so a title of mere spaces counts as missing too.
    if (texts.length === 0) throw new Unreadable('is missing: it becomes the title of the task.');
    return texts.join(', ').replace(/\s+/g, ' ');
  });
  const message = read('detail', (texts) => texts.join('\n'));
  const priority = read('priority', ([text]) => {
    // Only the first of several texts counts: ['High'] gives 'high'. No text at all gives
    // undefined, which passes.
    const value = text?.toLowerCase();
    if (value && !PRIORITIES.includes(value)) throw new Unreadable(`has to be one of ${PRIORITIES.join(', ')}.`);
    return value;
  });
  const due_date = read('due_date', ([day]) => {
    if (day && !readDay(day)) throw new Unreadable('has to be a day such as 2026-04-30.');
    return day?.slice(0, 10);
  });
  const email = read('assignee_email', ([text]) => text?.toLowerCase());
  const tags = read('tags', (texts) => {
    const words = texts.flatMap((text) => text.split(',')).map((word) => word.trim());
    // Empty words count here, as they are dropped only afterwards: 'a,,b' is three words for the
    // limit and two in the result.
    const isTooMuch = words.length > MOST_TAGS || words.some((word) => word.length > LONGEST_TAG);
    if (isTooMuch) throw new Unreadable(`may hold ${MOST_TAGS} words of ${LONGEST_TAG} letters.`);
    return words.filter(Boolean);
  });
  if (Object.keys(errors).length > 0) throw new Refusal(400, 'Validation failed', { errors });

  // Spreading splits by code points, so an emoji made of two UTF-16 units counts once and is not
  // cut in half.
  const letters = [...subject!];
  const isLong = letters.length > LONGEST_TITLE;
  const others = keys.custom_fields.map(({ internal, external }) => {
    const text = textsOf(sent, external).join(', ');
    return text && `${internal || external}: ${text}`;
  });
  // A title of 300 letters is cut to 254 and an ellipsis, 255 in all; the whole of it then opens
  // the detail, so nothing is lost.
  const detail = [isLong && subject, message, ...others].filter(Boolean).map((text) => paragraph(text as string));
  return {
    title: isLong ? `${letters.slice(0, LONGEST_TITLE - 1).join('')}…` : subject!,
    detail: detail.join('') || null,
    priority,
    due_date,
    email,
    tags: tags!,
  };
}

/** No task goes without a title, so its key is never none. */
export const titleKey = ({ subject }: FieldMapping) => subject || USUAL_KEYS.subject;

function readObject(body: string): Readonly<Record<string, unknown>> {
  const refuse = (reason: string) => new Refusal(400, 'Validation failed', { errors: { body: [reason] } });
  if (body.length > LARGEST_BODY) throw refuse('The body is too large.');
  try {
    const sent: unknown = JSON.parse(body);
    // `typeof null` is 'object' as well, hence the test of `sent` itself.
    if (typeof sent === 'object' && sent && !Array.isArray(sent)) return sent as Readonly<Record<string, unknown>>;
  } catch {
    // Told below: forms that send no JSON end here, too.
  }
  throw refuse('The body is no JSON object.');
}

/** Menus and tick boxes of a form send lists. */
function textsOf(sent: Readonly<Record<string, unknown>>, key: string): readonly string[] {
  const value = Object.hasOwn(sent, key) ? sent[key] : undefined;
  // A single value and a list go the same way: 'High' and ['High'] both give ['High'], and null
  // gives no text. Only one level is flattened, so a list within a list is still an object and is
  // refused.
  return [value ?? []].flat().flatMap((each) => {
    if (typeof each === 'object') throw new Unreadable('has to be a text.');
    return String(each).trim() || [];
  });
}

/**
 * Escaping comes first; the other way round, the `<br>` would be escaped too.
 */
const paragraph = (text: string) => `<p>${escapeHtml(text).replace(/\r?\n/g, '<br>')}</p>`;
