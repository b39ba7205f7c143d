import { useMemo, useSyncExternalStore } from 'react';
import type { Project } from '#core/records/project.ts';
import type { Task } from '#core/records/task.ts';
import { describePlace } from '#core/session/unsentKinds.ts';
import { unsentTexts } from '#core/session/unsentTexts.ts';
import { unsentWords } from '#core/session/unsentWords.ts';

/** What the person has written on a task or project that can't be shown: its fields and its chat are out of sight. */
export function UnsentWords({ subjectId }: { readonly subjectId: (Task | Project)['id'] }) {
  const texts = useSyncExternalStore(unsentTexts.subscribe, unsentTexts.now);
  const words = useMemo(
    () =>
      [...texts].flatMap(([place, unsent]) => {
        const about = describePlace(place);
        if (!about?.ids.includes(subjectId) || unsent.text === unsent.from) return [];
        const written = unsentWords(place, unsent);
        return written ? [{ ...about, place, written }] : [];
      }),
    [texts, subjectId],
  );
  return words.map(({ place, name, isField, written }) => (
    <p key={place} title={name} className="max-w-full wrap-anywhere whitespace-pre-wrap">
      {isField ? 'Not saved' : 'Not sent'}: “{written}”
    </p>
  ));
}
