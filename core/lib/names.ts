type Text = string | null | undefined;

/** What is no letter or digit, and the marks that an emoji leaves without one. */
const SIGNS = /[^\p{L}\p{M}\p{N}\s]|\p{Lm}|(?<!\p{L}\p{M}*)\p{M}/gu;
/** More than two marks on one letter: they would stand above and below the initials' place. */
const PILED = /(?<=\p{M}{2})\p{M}+/gu;
/** Letters of two names, which Arabic would join to a word. */
const BETWEEN_ARABIC = /(?<=^\p{Script=Arabic}\p{M}*)(?=\p{Script=Arabic})/u;
/** A Latin letter or a digit without marks beside it. */
const SIMPLE = /^[\da-z\u00c0-\u024f](?!\p{M})/iu;
let letters: Intl.Segmenter | undefined;

/** Nobody's initials stand behind it. What looks for them takes the square of the length. */
const LONGEST_START = 200;

/** Initials in any script, at most two. */
export function getNameReduction(name: Text): string {
  const start = (name ?? '').slice(0, LONGEST_START);
  const words = start.normalize('NFC').replace(SIGNS, '').replace(PILED, '').split(/\s+/).filter(Boolean);
  const initials = words.slice(0, 2).map(firstLetter);
  return initials.join('').replace(BETWEEN_ARABIC, '\u200c').toUpperCase();
}

/** With its marks, as most scripts need. What knows about them takes longer to load than a page to draw. */
function firstLetter(word: string): string | undefined {
  if (SIMPLE.test(word)) return word[0];
  letters ??= new Intl.Segmenter();
  return letters.segment(word).containing(0)?.segment;
}

/** What stands for a project where there is no room for its name. A name of signs alone has no initials. */
export function shortProjectName({ name, acronym }: { readonly name: string; readonly acronym?: Text }): string {
  return acronym || getNameReduction(name) || name.slice(0, 2) || '?';
}

/** Its acronym, or how its name begins: for columns that all have the same width. */
export const projectLetters = (
  { name, acronym }: { readonly name: string; readonly acronym?: Text },
  count = 3,
): string => acronym || [...name].slice(0, count).join('').toUpperCase();

export function capitalize(text: string): string {
  return text
    .split(' ')
    .map((word) => word.charAt(0).toUpperCase() + word.slice(1).toLowerCase())
    .join(' ');
}

/** "Client - Project"; the client alone when the project is named after it. */
export function formatClientProjectTitle(clientName: Text, projectName: Text, separator = ' - '): string {
  const client = (clientName ?? '').trim();
  const project = (projectName ?? '').trim();
  if (!client) return project;
  return !project || project.toLowerCase() === client.toLowerCase() ? client : client + separator + project;
}

/** "Invoice #1001 Client - Project _ Project", the name of its page, its print and its file. */
export function invoiceDisplayName(
  invoice: { readonly invoice_id?: Text; readonly client?: { readonly name?: Text } | null },
  lines: readonly { readonly projectname?: Text }[] = [],
): string {
  const projects = [...new Set(lines.map((line) => line.projectname).filter(Boolean))].join(' _ ');
  const name = `Invoice #${invoice.invoice_id ?? ''} ${invoice.client?.name ?? ''}`;
  return (projects ? `${name} - ${projects}` : name).trim();
}

/** North American numbers as "(555) 123-4567"; others stay as typed. */
export function formatPhone(text: Text): string {
  const typed = (text ?? '').trim();
  const number = /^(1?)(\d{3})(\d{3})(\d{4})$/.exec(typed.replace(/\D/g, ''));
  if (!number || /^\+(?!\s*1)/.test(typed)) return typed; // "+47 22 33 44 55" has ten digits, too
  const [, country, area, exchange, line] = number;
  return `${country ? '+1 ' : ''}(${area}) ${exchange}-${line}`;
}

/** A timer's notes, without what an empty editor or an old record leaves in them. */
export function getTimerNotes(notes: Text): string {
  return !notes || notes === 'null' || notes === '&#8203;' ? '' : notes;
}
