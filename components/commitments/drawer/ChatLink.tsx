import { type MouseEvent, useContext } from 'react';
import type { Commitment } from '#core/records/planning.ts';
import { createDirectChat } from '#core/services/directChats.ts';
import { StoreContext } from '#core/store/useAppContext.ts';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';
import { UserAvatar } from '../../people/UserAvatar.tsx';

/** Whom something was promised to; a press opens the chat with them. */
export function ChatLink({ person }: { readonly person: NonNullable<Commitment['made_to']> }) {
  const store = useContext(StoreContext)!;
  const open = async () => {
    const answer = await createDirectChat([person.id], 'direct');
    if (!answer.success) return console.error('Failed to open chat:', answer.message);
    store.batch(() => {
      store.setItem('chatDrawerOpen', true);
      store.setItem('selectedDirectChatId', answer.id);
    });
  };
  const press = (event: MouseEvent) => {
    event.stopPropagation(); // the row would take it for its own
    void open();
  };
  return (
    <HoverTooltip text={`Chat with ${person.name}`} className="inline-flex">
      <button
        type="button"
        className="tlm-target inline-flex items-center gap-1 text-ink-2 hover:underline"
        onClick={press}
      >
        <UserAvatar user={person} size="xs" showTooltip={false} aria-hidden />→ {person.name}
      </button>
    </HoverTooltip>
  );
}
