import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { OperatorPage } from '#components/operator/OperatorPage.tsx';
import type { ChangelogEntry } from '#core/records/changelog.ts';
import { findFormDraft } from '#ui/forms/useFormDraft.ts';
import { useToday } from '#ui/hooks/useToday.ts';
import { Loaded } from '#ui/loading/Loaded.tsx';
import { PageSpinner } from '#ui/loading/PageSpinner.tsx';
import { CORRECTION } from './EntryCorrection.tsx';
import { SAFETY_DAYS } from './groupOf.ts';
import { GROUPS } from './groups.ts';
import { linesOf } from './linesOf.ts';
import { ModeratedEntry } from './ModeratedEntry.tsx';
import { ModerationGroup } from './ModerationGroup.tsx';
import { useModeration } from './useModeration.ts';

/** Where operators review what the product tells its users of its changes. */
export default function ChangelogModerationPage() {
  const { request, busy, gaps, act, show } = useModeration();
  const [edited, setEdited] = useState<ReadonlySet<ChangelogEntry['id']>>(new Set());
  useToday(); // an entry that waited yesterday may be published by now

  const closedLast = useRef<ChangelogEntry['id']>(undefined);
  const edit = (id: ChangelogEntry['id'], isEdited: boolean) => {
    closedLast.current = isEdited ? undefined : id;
    setEdited((now) => new Set([...now].filter((other) => other !== id).concat(isEdited ? id : [])));
  };
  /** Where the form of an entry was, or in the group that its new day has moved it to. */
  const takeFocusBack = (id: ChangelogEntry['id'], editButton: HTMLElement | null) => {
    if (!editButton || closedLast.current !== id) return;
    closedLast.current = undefined;
    editButton.focus({ preventScroll: true });
  };

  // Whose session ended while they corrected an entry goes on there.
  const isLoaded = request.data !== undefined;
  const goOn = useEffectEvent((id: ChangelogEntry['id']) => edit(id, true));
  const idsNow = useEffectEvent(() => request.data!.entries.map(({ id }) => id));
  useEffect(() => {
    if (isLoaded) void findFormDraft(CORRECTION, idsNow()).then((id) => id !== undefined && goOn(id));
  }, [isLoaded]);

  return (
    <OperatorPage
      title="Changelog moderation"
      text={`New entries land unverified. They auto-publish to /whats-new after ${SAFETY_DAYS} days (safety net for unattended ones) OR immediately when you verify them here.`}
      isRefused={request.isRefused}
    >
      <Loaded
        request={request}
        className="mt-4"
        skeleton={<PageSpinner />}
        isEmpty={({ entries }) => entries.length === 0}
        empty="No entries yet."
      >
        {({ entries }) =>
          GROUPS.map((group) => {
            const lines = linesOf(group.name, entries, gaps);
            if (lines.length === 0) return null;
            return (
              <ModerationGroup key={group.name} group={group} lines={lines} isStaying={(id) => edited.has(id)}>
                {(entry) => (
                  <ModeratedEntry
                    entry={entry}
                    group={group}
                    isBusy={busy.has(entry.id)}
                    isEdited={edited.has(entry.id)}
                    editButton={(button) => takeFocusBack(entry.id, button)}
                    onAct={(action, row) => void act(action, entry, row)}
                    onEdit={(isEdited) => edit(entry.id, isEdited)}
                    onSaved={(changes, row) => show(entry, changes, row, 'Entry saved.')}
                  />
                )}
              </ModerationGroup>
            );
          })
        }
      </Loaded>
    </OperatorPage>
  );
}
