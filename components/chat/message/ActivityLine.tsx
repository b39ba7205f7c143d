/*
 * Shows a message about a change as a single paragraph: a bot mark if an agent wrote it, the
 * actor's name, the text and the time. Long text is cut until the reader asks for the rest, and
 * that choice lives in this component alone.
 */
import { useState } from 'react';
import { plainTextOf } from '#core/chat/plainTextOf.ts';
import { sameId } from '#core/lib/sameId.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import type { ShownMessage } from '../chatRoom.ts';
import { BotMark } from './BotMark.tsx';
import { MessageTime } from './MessageTime.tsx';

/**
 * Text of exactly 120 characters stays whole; at 121 the first 120 are shown with an ellipsis and
 * a "more" button.
 */
const LONGEST = 120;

/** A message that tells of a change, on one short line. */
export function ActivityLine({ message }: { readonly message: ShownMessage }) {
  const { company_user_id, is_private, is_bot } = message;
  const [isWhole, setIsWhole] = useState(false);
  // No name is looked up for a private message, and an unknown id gives undefined; either way the
  // line starts without a name. The name is also left out when the text already begins with it, so
  // it isn't read twice.
  const actor = useSelect('company_users', (people) =>
    is_private ? undefined : people.find(({ id }) => sameId(id, company_user_id))?.name,
  );
  // Length and cut are both taken from the plain text, so the cut can't fall inside markup.
  const text = plainTextOf(message.message);
  const isLong = text.length > LONGEST;
  return (
    <p className="tlm-activity">
      {is_bot && (
        <>
          <BotMark /> ·{' '}
        </>
      )}
      {actor && !text.startsWith(actor) && (
        <>
          <strong>{actor}</strong> ·{' '}
        </>
      )}
      {isLong && !isWhole ? `${text.slice(0, LONGEST)}…` : text}
      {isLong && (
        <button type="button" className="tlm-target ml-1 text-primary-ink" onClick={() => setIsWhole(!isWhole)}>
          {isWhole ? 'less' : 'more'}
        </button>
      )}
      {' · '}
      <MessageTime {...message} />
    </p>
  );
}
