import { type MouseEvent, useContext } from 'react';
import { createDirectChat } from '#core/services/directChats.ts';
import { StoreContext } from '#core/store/useAppContext.ts';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';
import { type AvatarPerson, UserAvatar } from '../../people/UserAvatar.tsx';

interface ChatLinkProps {
  /** "→" before whom something was promised to, "←" before who promised it. */
  readonly sign: string;
  readonly person: AvatarPerson & { readonly id: number };
}

/** The other one in a promise; a press opens the chat with them. */
export function ChatLink({ sign, person }: ChatLinkProps) {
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
    <HoverTooltip text={`Chat with ${person.name}`} className="inline-flex max-w-full">
      <button
        type="button"
        className="tlm-target inline-flex min-w-0 items-center gap-1 text-ink-2 hover:underline"
        onClick={press}
      >
        <UserAvatar user={person} size="xs" showTooltip={false} aria-hidden />
        <span className="truncate">
          {sign} <bdi>{person.name}</bdi>
        </span>
      </button>
    </HoverTooltip>
  );
}
