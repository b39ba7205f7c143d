/*
 * Gathers what the parts of a chat panel share into one memoised record. Data comes from the
 * props, the application's store and the refs and values that the caller hands in, and people from
 * all rooms are merged with the company's members to resolve senders and mentions. Handlers built
 * from props go through steady callbacks, so that the memo's dependencies change with data and not
 * with each render.
 */
import { type RefObject, useMemo, useState } from 'react';
import { sameId } from '#core/lib/sameId.ts';
import { useAppContext, useSelect } from '#core/store/useAppContext.ts';
import { useSameList } from '#ui/hooks/useSameList.ts';
import { useSteadyCallback } from '#ui/hooks/useSteadyCallback.ts';
import type { ChatContext, DueDateAction } from '../chatContext.ts';
import type { ComposerHandle } from '../composer/Composer.tsx';
import { createPanelMemory } from '../message/panelMemory.ts';
import { findProject } from '../text/findProject.ts';
import type { ChatPanelProps } from './chatPanelProps.ts';
import type { MessageListHandle } from './MessageList.tsx';
import { senderResolver } from './senderResolver.ts';

interface Parts extends Pick<ChatContext, 'viewerId' | 'languages' | 'rain' | 'openPicture'> {
  readonly composer: RefObject<(Pick<ComposerHandle, 'focus'> & Partial<ComposerHandle>) | null>;
  readonly list: RefObject<MessageListHandle | null>;
}

/**
 * One shared list, because a fresh default in the parameters would be a new dependency on every
 * render and renew the whole record.
 */
const NONE: readonly never[] = [];

/** What the parts of a panel share. It stays the same while people type, scroll and write, or all messages were drawn anew. */
export function useChatContext(props: ChatPanelProps, { composer, list, ...parts }: Parts): ChatContext {
  const { entityType, entityId, tabs, mentionableUsers = NONE, taskData, onTaskClick, onProjectClick } = props;
  const { openView, setItem, getItem } = useAppContext();
  const members = useSelect('company_users', (people) => people);
  // Somebody in several rooms occurs several times here. The room users below keep only the first:
  // with ids 4, 7, 4 the last one finds index 0 instead of its own 2 and is dropped.
  const users = useSameList(tabs.flatMap((room) => room.users));
  const [memory] = useState(createPanelMemory);
  // Taken apart so that the memo depends on these functions alone: other changes to the
  // conversation, such as new messages, do not renew the record.
  const { edit, tick, remove, react, resend, discard } = props.conversation;

  const openTask = useSteadyCallback((id: string) => {
    if (onTaskClick) onTaskClick(id);
    else openView('task', id, 'standalone');
  });
  const openProject = useSteadyCallback((key: string) => {
    // A key that matches no project does nothing. The comparison with undefined lets an id of 0
    // through.
    const id = findProject(getItem('projects'), key)?.id;
    if (id === undefined) return;
    if (onProjectClick) onProjectClick(id);
    else setItem('editProjectId', id);
  });
  const steadyAction = useSteadyCallback<Parameters<DueDateAction>, void>((...action) =>
    props.onDueDateAction?.(...action),
  );
  // Stays undefined when the panel was given no action, which the steady wrapper alone would hide
  // from those who read the context.
  const onDueDateAction = props.onDueDateAction && steadyAction;
  const { viewerId, languages, rain, openPicture } = parts;

  return useMemo(
    () => ({
      entityType,
      entityId,
      viewerId,
      conversation: { edit, tick, remove, react, resend, discard },
      resolveSender: senderResolver(members, users),
      mentionUsers: [...mentionableUsers, ...members, ...users], // the person themselves, and guests, are not in all
      roomUsers: users.filter(({ id }, at) => users.findIndex((other) => sameId(other.id, id)) === at),
      openTask,
      openProject,
      openPicture,
      // The refs are read at the moment of the call, so these do nothing while the composer or
      // list is not mounted. The composer may offer no more than focus, hence the second optional
      // call.
      replyTo: (message) => composer.current?.replyTo?.(message),
      focusComposer: () => composer.current?.focus(),
      showMessage: (id) => list.current?.showMessage(id),
      rain,
      memory,
      languages,
      taskData,
      onDueDateAction,
    }),
    [
      entityType,
      entityId,
      viewerId,
      edit,
      tick,
      remove,
      react,
      resend,
      discard,
      members,
      users,
      mentionableUsers,
      openTask,
      openProject,
      openPicture,
      composer,
      list,
      rain,
      memory,
      languages,
      taskData,
      onDueDateAction,
    ],
  );
}
