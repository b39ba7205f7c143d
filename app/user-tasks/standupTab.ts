import { readStored, writeStored } from '#core/lib/storage.ts';

const TABS = ['team', 'noticing', 'pipeline'] as const;
export type StandupTab = (typeof TABS)[number];

const STORED = 'standupHubTab';

/** The part of the standup that this machine showed last. */
export function readStandupTab(): StandupTab {
  const stored = readStored(STORED);
  return TABS.find((tab) => tab === stored) ?? 'team';
}

export const writeStandupTab = (tab: StandupTab) => writeStored(STORED, tab);
