import type { RemovedLead } from '#core/records/lead.ts';

interface Reason {
  readonly label: string;
  readonly hint: string;
}

const REASONS: Readonly<Record<RemovedLead['removed_reason'], Reason>> = {
  deleted: { label: 'Deleted', hint: 'Taken off the list.' },
  unqualified: { label: 'Unqualified', hint: 'A judgement you made. Free to change your mind.' },
  do_not_contact: {
    label: 'Asked not to be contacted',
    hint: 'They asked. Change it on the lead itself if that has genuinely changed.',
  },
};

/** Why a lead was removed. A reason that this version doesn't know counts as deleted. */
export const reasonOf = ({ removed_reason: reason }: Pick<RemovedLead, 'removed_reason'>): Reason =>
  Object.hasOwn(REASONS, reason) ? REASONS[reason] : REASONS.deleted;
