/** No address holds these marks: mail programs copy "<ann@new.test>; ", Chinese keyboards write a comma of their own. */
const BETWEEN = /([\s,;<>，；、]+)/;
/** What the server takes for an address is up to it. */
const ADDRESS = /^[^\s@]+@[^\s@]+\.[^\s@]+$/;

/** Whose address it is, as mail programs write it: `Ann Lee <ann@new.test>`. */
const NAMED = /(?<![^\s,;<>，；、])(?:"[^"@]*"\s*|(?:[^\s,;<>，；、@]+[^\S\n]+)+)<([^\s<>]+@[^\s<>]+)>/g;

/** The addresses without the names that a mail program has copied with them. */
export const withoutNames = (text: string) => text.replace(NAMED, '$1');

const piecesIn = (text: string) => text.split(BETWEEN).filter((piece, at) => at % 2 === 0 && piece !== '');

/** The addresses in a text, in their order, between blanks, commas, line breaks and the marks of mail programs. */
export const parseInviteEmails = (text: string) => piecesIn(text).filter((piece) => ADDRESS.test(piece));

/** What stands between the addresses, such as a name or half an address. */
export const findFaultyEmails = (text: string) => piecesIn(text).filter((piece) => !ADDRESS.test(piece));

/** What is wrong with a field for addresses. What is `stored` already doesn't hold up other changes. */
export const findEmailError = (typed: string, stored = ''): string | undefined =>
  typed !== stored && findFaultyEmails(withoutNames(typed)).length > 0 ? 'This is no e-mail address.' : undefined;

/** The text without the first mention of an address. */
export function withoutEmail(text: string, email: string): string {
  const parts = text.split(BETWEEN);
  const at = parts.indexOf(email);
  if (at > 0) parts[at - 1] = parts[at - 1]!.replace(/\s*</, ' ');
  parts.splice(at, 2); // with what parts it from the next
  return parts
    .join('')
    .replace(/[\s,;<>]+$/, '')
    .trimStart();
}
