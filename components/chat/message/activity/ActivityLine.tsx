/*
 * Tells of a change on one line: a mark for a bot, the name of whoever did it, the sentence and
 * the time. The text is shortened first, and a button switches between the beginning and the
 * whole. The name is left out in front when the sentence already starts with it.
 */
import { useState } from 'react';
import { SentenceBy } from '#components/people/SentenceBy.tsx';
import { plainTextOf } from '#core/chat/plainTextOf.ts';
import { isFromProgram } from '#core/lib/isFromProgram.ts';
import { sameId } from '#core/lib/sameId.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { useChat } from '../../chatContext.ts';
import type { ShownMessage } from '../../chatRoom.ts';
import { BotMark } from '../BotMark.tsx';
import { MessageTime } from '../MessageTime.tsx';

/**
 * Counted in UTF-16 units of the plain text: 120 stay whole, while 121 are cut to 120 and an
 * ellipsis.
 */
const LONGEST = 120;
/** What follows is the whole description of a task. */
const NEW_DETAIL = "changed 'detail' to";

/** The beginning of a long line; none of a short one. */
function beginningOf(text: string): string | undefined {
  // The marker is 19 long, so a text without it gives -1 + 19 = 18, which fails the first test
  // below. Found at 10 it gives 29, and the line is cut right behind the marker, however short the
  // text is. A marker that ends the text hides nothing, so the length decides there.
  const detail = text.indexOf(NEW_DETAIL) + NEW_DETAIL.length;
  if (detail >= NEW_DETAIL.length && detail < text.length) return text.slice(0, detail);
  return text.length > LONGEST ? `${text.slice(0, LONGEST)}…` : undefined;
}

/** A message that tells of a change, on one short line. */
export function ActivityLine({ message }: { readonly message: ShownMessage }) {
  const { company_user_id, is_private, is_bot } = message;
  const { resolveSender } = useChat();
  const [isWhole, setIsWhole] = useState(false);
  const member = useSelect('company_users', (people) =>
    is_private ? undefined : people.find(({ id }) => sameId(id, company_user_id))?.name,
  );
  // What somebody wrote never stands without a name.
  const actor = isFromProgram(message) ? member : resolveSender(message).name;
  const text = plainTextOf(message);
  // Undefined means that nothing is hidden, and then the button is left out too.
  const beginning = beginningOf(text);
  return (
    <p className="tlm-activity">
      {is_bot && (
        <>
          <BotMark /> ·{' '}
        </>
      )}
      {actor && !text.startsWith(`${actor} `) && (
        <>
          <strong>
            <bdi>{actor}</bdi>
          </strong>{' '}
          ·{' '}
        </>
      )}
      <SentenceBy name={actor} text={isWhole ? text : (beginning ?? text)} />
      {beginning !== undefined && (
        <button type="button" className="tlm-target ml-1 text-primary-ink" onClick={() => setIsWhole(!isWhole)}>
          {isWhole ? 'less' : 'more'}
        </button>
      )}
      {' · '}
      <MessageTime {...message} />
    </p>
  );
}
