import type { Clash } from '#core/lib/mergeChanges.ts';
import { conflictBetween } from '#ui/conflict/conflict.ts';
import { TextConflict } from '#ui/conflict/TextConflict.tsx';

/** What people call the parts of a step in which they can clash. */
const NAMES: Readonly<Record<string, string>> = {
  day_offset: 'day',
  time_of_day: 'time of day',
  channel: 'channel',
  label: 'name',
  subject: 'subject',
  body: 'message',
  voicemail_body: 'voicemail',
};
const LONG: readonly string[] = ['body', 'voicemail_body'];
const TEXTS: readonly string[] = [...LONG, 'label', 'subject'];

interface StepClashProps {
  readonly clash: Clash;
  /** What the person has there by now. */
  readonly value: unknown;
  readonly onChoose: (clash: Clash, value: unknown) => void;
}

/** Somebody else has changed the same part of a step; the person decides. */
export function StepClash({ clash, value, onChoose }: StepClashProps) {
  const field = clash.path.at(-1)!;
  const shown = (one: unknown) => String(field === 'day_offset' ? Number(one) + 1 : one);
  const theirs = shown(clash.theirs);
  const conflict = conflictBetween({
    name: NAMES[field] ?? 'step',
    isFormatted: false,
    isOneLine: !LONG.includes(field),
    theirs,
    readMine: () => shown(value),
    goOnWith: (text) => onChoose(clash, TEXTS.includes(field) ? text : text === theirs ? clash.theirs : value),
  });
  return <TextConflict conflict={conflict} className="" />;
}
