/*
 * Shows a button for each emoji that somebody has reacted to a message with. The button tells the
 * number of people, names them in a tooltip and appears pressed when the viewer is among them.
 * Pressing it hands the emoji to `useReact`, and the new state comes back through the message's
 * own `reactions`.
 */
import { sameId } from '#core/lib/sameId.ts';
import type { CompanyUser } from '#core/records/person.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';
import { useChat } from '../../chatContext.ts';
import type { ShownMessage } from '../../chatRoom.ts';
import { useReact } from './useReact.ts';

/** Who has reacted to a message, and how. */
export function ReactionBar({ message }: { readonly message: ShownMessage }) {
  // An emoji may be left with an empty list of people; it gets no button, and with no others the
  // whole bar goes.
  const reactions = Object.entries(message.reactions).filter(([, people]) => people.length > 0);
  if (reactions.length === 0) return null;
  return (
    <div className="tlm-reactions">
      {reactions.map(([emoji, people]) => (
        <Reaction key={emoji} message={message} emoji={emoji} people={people} />
      ))}
    </div>
  );
}

interface ReactionProps {
  readonly message: ShownMessage;
  readonly emoji: string;
  readonly people: readonly CompanyUser['id'][];
}

function Reaction({ message, emoji, people }: ReactionProps) {
  const { viewerId, roomUsers } = useChat();
  const react = useReact(message.id);
  const known = useSelect('company_users', (users) =>
    people.map((id) => users.find((user) => sameId(user.id, id))?.name),
  );
  // `known` has the order of `people`, so `at` finds the same person in both. Somebody missing
  // from the company's users is looked up in the room, and after that is shown by id, as "User 7".
  const names = people.map(
    (id, at) => known[at] ?? roomUsers.find((user) => sameId(user.id, id))?.name ?? `User ${id}`,
  );
  // One person gives the emoji alone, three give "👍 3".
  const text = people.length > 1 ? `${emoji} ${people.length}` : emoji;
  return (
    <HoverTooltip text={names.join(', ')} className="inline-flex">
      <button
        type="button"
        aria-pressed={people.some((id) => sameId(id, viewerId))}
        aria-label={`${text}: ${names.join(', ')}`}
        onClick={() => react(emoji)}
      >
        {text}
      </button>
    </HoverTooltip>
  );
}
