import { MessageSquare, TextAlignStart } from 'lucide-react';
import { PaneTabs } from '#ui/PaneTabs.tsx';

export type TaskTab = 'details' | 'message';

const TABS = [
  { tab: 'details', label: 'Details', Icon: TextAlignStart },
  { tab: 'message', label: 'Message', Icon: MessageSquare },
] as const;

interface TaskTabsProps {
  readonly shown: TaskTab;
  readonly onChoose: (tab: TaskTab) => void;
}

/** Leads between a task's details and its chat where only one of them has room. */
export const TaskTabs = (props: TaskTabsProps) => <PaneTabs tabs={TABS} {...props} />;
