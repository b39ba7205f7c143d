/*
 * Lays out the parts that messages share: the avatar, a head with name and time, the body passed
 * as children, and whatever lies above it. Sender and viewer come from the chat context, so
 * callers hand over only the message and its place in the list.
 */
import type { ComponentProps, ReactNode } from 'react';
import { Avatar } from '#components/people/Avatar.tsx';
import { formatLastSeen } from '#components/people/formatLastSeen.ts';
import { sameId } from '#core/lib/sameId.ts';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';
import { useChat } from '../chatContext.ts';
import type { ShownMessage } from '../chatRoom.ts';
import { BotMark } from './BotMark.tsx';
import { MessageTime } from './MessageTime.tsx';
import { rowFocus } from './rowFocus.ts';

/**
 * `id` and `className` are withheld from callers because the frame sets both itself.
 */
interface MessageFrameProps extends Omit<ComponentProps<'article'>, 'id' | 'className'> {
  readonly message: ShownMessage;
  /**
   * When false, avatar, name, time and bot mark are left out, but the avatar's empty column stays.
   */
  readonly startsGroup: boolean;
  readonly isLast: boolean;
  /** What lies over the message, such as its actions. */
  readonly above?: ReactNode;
}

/** Who wrote a message and when, beside what they wrote. */
export function MessageFrame({ message, startsGroup, isLast, above, children, ...others }: MessageFrameProps) {
  const { resolveSender, viewerId } = useChat();
  const sender = resolveSender(message);
  // Either sign of deletion removes the bot mark.
  const isBot = message.is_bot && !message.deleted_at && !message.is_deleted;
  const isOwn = sameId(message.company_user_id, viewerId);
  // The order of the attributes matters. The caller's props come after those of `rowFocus` and
  // override them, while id, label and class come last and can't be replaced.
  return (
    <article
      {...rowFocus(isLast)}
      {...others}
      id={`msg-${message.id}`}
      aria-label={sender.name}
      className={`tlm-message ${startsGroup ? '' : 'is-continued'} ${isOwn ? 'is-own' : ''} ${message.delivery === 'sending' ? 'is-sending' : ''}`}
    >
      <div className="tlm-message-avatar">
        {startsGroup && (
          <HoverTooltip text={formatLastSeen(message.sender_company_user?.last_active_at)}>
            <Avatar size="sm" name={sender.name} color={sender.color} imageUrl={sender.imageUrl} showTooltip={false} />
          </HoverTooltip>
        )}
        {startsGroup && isBot && <BotMark className="tlm-message-bot" />}
      </div>
      <div className="tlm-message-body">
        {startsGroup && (
          <p className="tlm-message-head">
            <strong>{sender.name}</strong>
            {isBot && (
              <BotMark className="inline-flex">
                <span className="tlm-badge">bot</span>
              </BotMark>
            )}
            <MessageTime {...message} />
          </p>
        )}
        {children}
      </div>
      {above}
    </article>
  );
}
