import type { MentionPiece } from '#ui/mentions/mentionText.ts';

const MARKS = {
  person: 'bg-[#aeccff] text-inherit dark:bg-[#2d4a7c]',
  other: 'bg-[#d1c4e9] text-inherit dark:bg-[#4a3d6b]',
};

/** An id has no other characters: "@[docs](http://…)" stays what somebody typed, as does an "@[" before a pick. */
const PICKED = /(@\[(?:(?!@\[).)+?\]\([\w-]+\))/;

export const toMarkup = (id: string | number, display: string) => `@[${display}](${id})`;

/** The title without a pick that went elsewhere. */
export function takeOutPick(value: string, id: string | number, display: string): string {
  const [before = '', ...rest] = value.split(toMarkup(id, display));
  return rest.length === 0 ? value : joinAround(before, rest.join(''));
}

/** What stood around something that was taken out. One space stays: the next word is often typed right behind. */
export const joinAround = (before: string, after: string) =>
  [before.trimEnd(), after.trimStart()].join(before.trim() && ' ');

/**
 * The title in its pieces; what was picked stands in the value as "@[display](id)". The markup doesn't tell what that is:
 * a person is one of `people`.
 */
export function readTitle(
  value: string,
  people: readonly { readonly id: string | number; readonly name: string }[] = [],
): MentionPiece[] {
  return value.split(PICKED).map((markup, at): MentionPiece => {
    if (at % 2 === 0) return { markup, text: markup };
    const display = markup.slice('@['.length, markup.lastIndexOf(']('));
    const isPerson = people.some(({ id, name }) => toMarkup(id, name) === markup);
    return isPerson
      ? { markup, text: `@${display}`, mark: MARKS.person }
      : { markup, text: display, mark: MARKS.other };
  });
}
