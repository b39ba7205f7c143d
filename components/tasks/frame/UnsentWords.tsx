import { useMemo, useSyncExternalStore } from 'react';
import { stripHtmlTags } from '#core/lib/html.ts';
import type { Task } from '#core/records/task.ts';
import { unsentTexts } from '#core/session/unsentTexts.ts';

const isFormatted = (place: string) => place.startsWith('formatted ') || place.endsWith(' detail');

/** What the person has written on a task that can't be shown: its fields and its chat are out of sight. */
export function UnsentWords({ taskId }: { readonly taskId: Task['id'] }) {
  const texts = useSyncExternalStore(unsentTexts.subscribe, unsentTexts.now);
  const words = useMemo(
    () =>
      [...texts].flatMap(([place, { text, from }]) => {
        const written =
          place.split(' ').includes(taskId) && text !== from
            ? (isFormatted(place) ? stripHtmlTags(text) : text).trim()
            : '';
        return written ? [{ place, written }] : [];
      }),
    [texts, taskId],
  );
  return words.map(({ place, written }) => (
    <p key={place} className="max-w-full wrap-anywhere whitespace-pre-wrap">
      {place.startsWith('task ') ? 'Not saved' : 'Not sent'}: “{written}”
    </p>
  ));
}
