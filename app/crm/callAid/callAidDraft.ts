import { type Clash, mergeChanges, withValueAt } from '#core/lib/mergeChanges.ts';
import { parseRecord } from '#core/lib/parseRecord.ts';
import type { CallAid } from '#core/records/lead.ts';
import { placeOf } from '#core/session/unsentKinds.ts';
import { type UnsentText, unsentTexts } from '#core/session/unsentTexts.ts';
import { type EditedCallAid, hasSameWords, toEditedCallAid } from './editedCallAid.ts';

const PLACE = placeOf('callAid');

/** The call aid as the person sees it: what the server has, with their own changes. */
export interface CallAidInHand {
  readonly aid: EditedCallAid;
  /** What the changes were made to. */
  readonly base: EditedCallAid;
  /** Where somebody else has changed the same. */
  readonly clashes: readonly Clash[];
  readonly isChanged: boolean;
}

type Versions = Pick<CallAidInHand, 'aid' | 'base'>;

let latest:
  | { readonly stored: CallAid; readonly kept: UnsentText | undefined; readonly inHand: CallAidInHand }
  | undefined;

/**
 * What the person has changed in the call aid and not saved yet. It stays on this machine until the server has it or the
 * person has given it up, so that no reload takes it and a change that was given up can be brought back from any page.
 * `stored` is always what the server has said last.
 */
export const callAidDraft = {
  subscribe: unsentTexts.subscribe,
  kept: () => unsentTexts.now().get(PLACE),

  inHand(stored: CallAid): CallAidInHand {
    const kept = callAidDraft.kept();
    if (latest?.stored !== stored || latest.kept !== kept) latest = { stored, kept, inHand: putTogether(stored, kept) };
    return latest.inHand;
  },

  edit(stored: CallAid, edit: (aid: EditedCallAid) => EditedCallAid): void {
    const { aid, base } = callAidDraft.inHand(stored);
    keep({ aid: edit(aid), base });
  },

  /** The person has seen both versions, and goes on with `text`. */
  settle(stored: CallAid, { path, theirs }: Clash, text: string): void {
    const { aid, base } = callAidDraft.inHand(stored);
    keep({ aid: withValueAt(aid, path, text), base: withValueAt(base, path, theirs) });
  },

  noteSent: (sent: EditedCallAid | undefined) => unsentTexts.keep(PLACE, { sent: sent && JSON.stringify(sent) }),

  /** To be called once `stored` is on the screen: what the server has of the changes is no change any more. */
  letGoOfSaved(stored: CallAid): void {
    const kept = callAidDraft.kept();
    const { aid, base, isChanged } = callAidDraft.inHand(stored);
    if (kept && !isChanged) callAidDraft.forget();
    else if (kept?.sent && hasSameWords(read(kept.sent)!, stored)) {
      callAidDraft.noteSent(undefined);
      keep({ aid, base });
    }
  },

  forget: () => unsentTexts.remove(PLACE),

  /** Brings changes back that were given up. What has been typed since then stays. */
  bringBack({ data, sent }: UnsentText): void {
    const before = versionsIn(data);
    const since = versionsIn(callAidDraft.kept()?.data);
    if (!before) return;
    keep(since ? { aid: mergeChanges(before.base, since.aid, before.aid).merged, base: since.base } : before);
    if (sent) unsentTexts.keep(PLACE, { sent });
  },
};

function putTogether(stored: CallAid, kept: UnsentText | undefined): CallAidInHand {
  const typed = versionsIn(kept?.data);
  if (!typed) {
    const aid = toEditedCallAid(stored);
    return { aid, base: aid, clashes: [], isChanged: false };
  }
  const sent = read(kept?.sent);
  const theirs = toEditedCallAid(stored, ...(sent ? [sent] : []), typed.base);
  const hasSent = sent && hasSameWords(sent, stored); // though its answer may be lost
  const { merged, base, clashes } = mergeChanges(hasSent ? sent : typed.base, typed.aid, theirs);
  return { aid: merged, base, clashes, isChanged: clashes.length > 0 || !hasSameWords(merged, base) };
}

function keep({ aid, base }: Versions): void {
  const before = new Set(textsIn(base));
  const text = textsIn(aid)
    .filter((one) => !before.has(one))
    .join('\n');
  unsentTexts.keep(PLACE, { text, data: { aid: JSON.stringify(aid), base: JSON.stringify(base) } });
}

const textsIn = ({ script, categories }: CallAid): readonly string[] => [
  script,
  ...categories.flatMap((section) => [
    section.name,
    section.script,
    ...section.items.flatMap(({ title, blocks }) => [title, ...blocks.flatMap(({ label, text }) => [label, text])]),
  ]),
];

const read = (text: unknown) =>
  typeof text === 'string' ? (parseRecord(text) as EditedCallAid | undefined) : undefined;

function versionsIn(data: UnsentText['data']): Versions | undefined {
  const [aid, base] = [read(data?.aid), read(data?.base)];
  return aid && base && { aid, base };
}
