import { type CommitmentTrigger, commitmentToken, readCommitment } from '#core/lib/commitmentText.ts';
import type { CommitmentPreFill } from '#core/store/state.ts';
import { type MentionPiece, replaceText, toText } from '#ui/mentions/mentionText.ts';

/** The text of a commitment as the composer shows it: links read as their trigger and name. */
export function toPieces(text: string): readonly MentionPiece[] {
  return readCommitment(text).map((segment) => {
    if (typeof segment === 'string') return { markup: segment, text: segment };
    const { trigger, kind, display, id } = segment;
    return { markup: `${trigger}[${display}](${id})`, text: trigger + display, mark: `is-${kind}-link` };
  });
}

/** Where a link goes in. Links that the selection cuts into give way with it; a caret within one moves behind it. */
export function placeOfLink(text: string, selection: { readonly start: number; readonly end: number }) {
  let { start, end } = selection;
  let to = 0;
  for (const { text: shown, mark } of toPieces(text)) {
    const from = to;
    to += shown.length;
    if (!mark) continue;
    if (selection.start > from && selection.start < to) start = selection.start === selection.end ? to : from;
    if (selection.end > from && selection.end < to) end = to;
  }
  return { start, end };
}

/** The text with a link in place of what is shown from `start` to `end`, and a blank to either side. */
export function insertToken(text: string, token: string, start: number, end: number): string {
  const pieces = toPieces(text);
  const whole = toText(pieces);
  const before = /\S$/.test(whole.slice(0, start)) ? ' ' : '';
  const after = /^\S/.test(whole.slice(end)) ? ' ' : '';
  return replaceText(pieces, start, end, before + token + after);
}

/** How a link names a project. */
export const projectName = ({ name, acronym }: { readonly name?: string; readonly acronym?: string | null }) =>
  [acronym, name].filter(Boolean).join('-') || 'project';

/** The text with links to what it is about behind it, as far as it doesn't have them yet. */
export function addPreFill(text: string, about: Partial<CommitmentPreFill>): string {
  const { projectId, projectName: name, projectAcronym: acronym = null, taskId, taskName } = about;
  const known = readCommitment(text).flatMap((segment) => (typeof segment === 'string' ? [] : [segment]));
  const link = (trigger: CommitmentTrigger, display: string, id: string | null | undefined) =>
    id && !known.some((token) => token.trigger === trigger && token.id === id)
      ? [`${commitmentToken(trigger, display, id)} `]
      : [];
  const links = [
    ...link(':', projectName({ ...(name !== undefined && { name }), acronym }), projectId),
    ...link('#', taskName || 'task', taskId),
  ];
  const gap = links.length > 0 && /\S$/.test(text) ? ' ' : '';
  return text + gap + links.join('');
}
