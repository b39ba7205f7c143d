/*
 * Shows one of two messages where no chats are listed, each with its own icon: the search found
 * nothing, or nothing is unread.
 */
import { CheckCheck, Search } from 'lucide-react';
import type { ShownChats } from '../lists/chatLists.ts';

interface NoticeProps {
  readonly notice: NonNullable<ShownChats['notice']>;
  readonly search: string;
}

/** Says why there is no chat to show. */
export function Notice({ notice, search }: NoticeProps) {
  // Every other notice gets the unread message, so a new kind of notice needs a branch of its own
  // here.
  const isSearch = notice === 'nothing found';
  const Icon = isSearch ? Search : CheckCheck;
  return (
    <div role="status" className="tlm-empty">
      <Icon className="tlm-i" />
      <strong className="max-w-full wrap-anywhere">
        {isSearch ? `No chats found for “${search}”` : 'No unread messages'}
      </strong>
      <span>{isSearch ? 'Try searching by task name, project, client, or user' : "You're all caught up!"}</span>
    </div>
  );
}
