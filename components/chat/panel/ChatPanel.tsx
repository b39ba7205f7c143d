import { useReadReceipts } from '../receipts/useReadReceipts.ts';
import { useLanguageSettings } from '../useLanguageSettings.ts';
import type { ChatPanelProps } from './chatPanelProps.ts';
import { ChatPanelView } from './ChatPanelView.tsx';

/** The conversation of a task, project, invoice, timer or direct chat: its rooms, their messages and what to write with. */
export function ChatPanel(props: ChatPanelProps) {
  const receipts = useReadReceipts(props.entityType, props.entityId, props.assignedUserIds);
  return <ChatPanelView {...props} receipts={receipts} languages={useLanguageSettings()} />;
}
