import { useMemo, useState } from 'react';
import { withFewAtOnce } from '#core/lib/withFewAtOnce.ts';
import { inShownOrder } from '#core/projects/resources.ts';
import type { ServiceFailure } from '#core/records/result.ts';
import { updateProjectFileMeta, updateProjectResource } from '#core/services/projectResources.ts';
import { inOwnTurn } from '#core/session/inOwnTurn.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { type EditedResource, useOpenProject } from '../openProject.ts';
import type { EntryChange } from './movedPlaces.ts';
import { isFile, keyOf } from './storedEntry.ts';

type Said = EntryChange['said'];

const NONE: ReadonlyMap<string, Said> = new Map();

/** The open project's entries as the person has put and marked them, and what changes that: on screen at once, then saved. */
export function useEntryChanges() {
  const { resources, takeResources } = useOpenProject();
  /** What the server doesn't have yet. */
  const [unsaved, setUnsaved] = useState(NONE);

  async function change(changes: readonly EntryChange[], failureText: string): Promise<void> {
    const keys = new Map(changes.map(({ entry, said }) => [keyOf(entry), said]));
    setUnsaved((now) => new Map([...now, ...keys]));
    const saved = new Map<string, Said>();
    let refusal: ServiceFailure | undefined;
    await withFewAtOnce(changes, async ({ entry, said }) => {
      if (refusal) return;
      const key = keyOf(entry);
      const answer = await inOwnTurn(`project's ${key}`, () =>
        isFile(entry) ? updateProjectFileMeta(entry.id, said) : updateProjectResource(entry.id, said),
      );
      if (answer.success) saved.set(key, said);
      else refusal = answer;
    });
    if (saved.size > 0) takeResources((now) => withSaid(now, saved));
    // What was changed once more meanwhile is still under way.
    setUnsaved((now) => new Map([...now].filter(([key, said]) => keys.get(key) !== said)));
    if (refusal) toastFailure(refusal, failureText);
  }

  const entries = useMemo(() => inShownOrder(withSaid(resources, unsaved)), [resources, unsaved]);
  return { entries, change };
}

function withSaid(entries: readonly EditedResource[], changes: ReadonlyMap<string, Said>): readonly EditedResource[] {
  if (changes.size === 0) return entries;
  return entries.map((entry) => {
    const said = changes.get(keyOf(entry));
    return said ? { ...entry, ...said } : entry;
  });
}
