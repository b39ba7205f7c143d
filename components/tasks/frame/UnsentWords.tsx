import { useMemo, useSyncExternalStore } from 'react';
import { stripHtmlTags } from '#core/lib/html.ts';
import type { Project } from '#core/records/project.ts';
import type { Task } from '#core/records/task.ts';
import { unsentTexts } from '#core/session/unsentTexts.ts';

const isFormatted = (place: string) => place.startsWith('formatted ') || / (detail|description)$/.test(place);
const isField = (place: string) => /^(task|project) /.test(place);

/** What the person has written on a task or project that can't be shown: its fields and its chat are out of sight. */
export function UnsentWords({ subjectId }: { readonly subjectId: (Task | Project)['id'] }) {
  const texts = useSyncExternalStore(unsentTexts.subscribe, unsentTexts.now);
  const words = useMemo(
    () =>
      [...texts].flatMap(([place, { text, from }]) => {
        const written =
          place.split(' ').includes(subjectId) && text !== from
            ? (isFormatted(place) ? stripHtmlTags(text) : text).trim()
            : '';
        return written ? [{ place, written }] : [];
      }),
    [texts, subjectId],
  );
  return words.map(({ place, written }) => (
    <p key={place} className="max-w-full wrap-anywhere whitespace-pre-wrap">
      {isField(place) ? 'Not saved' : 'Not sent'}: “{written}”
    </p>
  ));
}
