import { useState } from 'react';
import { announceChangelog } from '#components/changelog/announceChangelog.ts';
import { useOperatorRequest } from '#components/operator/useOperatorRequest.ts';
import { makeUuid } from '#core/lib/makeUuid.ts';
import { serverNow } from '#core/lib/time.ts';
import type { ChangelogEntry } from '#core/records/changelog.ts';
import type { ServiceResult } from '#core/records/result.ts';
import {
  hideChangelogEntry,
  listChangelogForModeration,
  unhideChangelogEntry,
  unverifyChangelogEntry,
  verifyChangelogEntry,
} from '#core/services/changelogEntries.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { toastSuccess } from '#ui/toasts/toasts.ts';
import { groupOf } from './groupOf.ts';
import type { Gap } from './linesOf.ts';

interface Action {
  readonly send: (id: ChangelogEntry['id']) => Promise<ServiceResult<Partial<ChangelogEntry>>>;
  /** What the entry is then, besides what the server says. */
  readonly changes: Partial<ChangelogEntry>;
  readonly done: (version: string) => string;
  readonly failureText: string;
}

const ACTIONS = {
  verify: {
    send: verifyChangelogEntry,
    changes: {},
    done: (version) => `Verified ${version}.`,
    failureText: "Couldn't verify.",
  },
  unverify: {
    send: unverifyChangelogEntry,
    changes: { verified_at: null, verified_by_user_id: null },
    done: (version) => `Cleared verification for ${version}.`,
    failureText: "Couldn't unverify.",
  },
  hide: {
    send: hideChangelogEntry,
    changes: { is_hidden: true },
    done: (version) => `Hidden ${version} from /whats-new.`,
    failureText: "Couldn't hide.",
  },
  restore: {
    send: unhideChangelogEntry,
    changes: { is_hidden: false },
    done: (version) => `Restored ${version} to /whats-new.`,
    failureText: "Couldn't unhide.",
  },
} as const satisfies Readonly<Record<string, Action>>;

export type ActionName = keyof typeof ACTIONS;

/** All entries, and what an operator does with them. Each change shows as soon as the server has it. */
export function useModeration() {
  const request = useOperatorRequest(
    'moderated changelog',
    listChangelogForModeration,
    "Couldn't load changelog moderation list.",
  );
  const { change } = request;
  const [busy, setBusy] = useState<ReadonlySet<ChangelogEntry['id']>>(new Set());
  const [gaps, setGaps] = useState<readonly Gap[]>([]);

  /** `row` is where the entry stands. The next ones stay there while the toast tells of it: a second click would be theirs. */
  function show(entry: ChangelogEntry, changes: Partial<ChangelogEntry>, row: HTMLElement, done: string) {
    const changed = { ...entry, ...changes };
    const group = groupOf(entry);
    const id = makeUuid();
    if (groupOf(changed) !== group) {
      const { height, top } = row.getBoundingClientRect();
      setGaps((all) => [
        ...all.filter((gap) => gap.entryId !== entry.id),
        { id, entryId: entry.id, group, height, top },
      ]);
    }
    change((now) => ({
      ...now,
      entries: now.entries.map((other) => (other.id === entry.id ? { ...other, ...changes } : other)),
    }));
    toastSuccess(done, { onClose: () => setGaps((all) => all.filter((gap) => gap.id !== id)) });
  }

  async function act(name: ActionName, entry: ChangelogEntry, row: HTMLElement) {
    const { send, changes, done, failureText }: Action = ACTIONS[name];
    setBusy((now) => new Set([...now, entry.id]));
    const answer = await send(entry.id);
    setBusy((now) => new Set([...now].filter((id) => id !== entry.id)));
    if (!answer.success) return toastFailure(answer, failureText);
    const { verified_at = serverNow(), verified_by_user_id } = answer;
    show(entry, name === 'verify' ? { verified_at, verified_by_user_id } : changes, row, done(entry.version));
    announceChangelog();
  }

  return { request, busy, gaps, act, show };
}
