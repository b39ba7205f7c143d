/*
 * Draws the small mark in front of a chat's title: avatars, a project badge or a coloured chip.
 * For tasks it first looks up the project and then the client's colour in the store, since the
 * entry may carry only their ids; `chatMark` then decides from these what is shown. A task without
 * a badge gets two dashes.
 */
import { AvatarGroup } from '#components/people/AvatarGroup.tsx';
import { ProjectBadge } from '#components/projects/ProjectBadge.tsx';
import { INACTIVE_CLIENT_STATUSES } from '#core/lib/clientStatuses.ts';
import type { ChatEntry } from '#core/records/chatEntry.ts';
import type { Client } from '#core/records/client.ts';
import { memoizeByList } from '#core/store/memoizeByList.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';
import { findProject } from '../text/findProject.ts';
import { chatMark } from './chatMark.ts';

/** The people of a chat, or the chip of what it belongs to. */
export function ChatMark({ chat }: { readonly chat: ChatEntry }) {
  const isOfTask = (chat.chat_type ?? 'task') === 'task';
  const project = useSelect('projects', (projects) =>
    isOfTask && chat.project_id ? findProject(projects, String(chat.project_id)) : undefined,
  );
  // The client of the chat itself comes before that of its project.
  const clientId = chat.client_company_id ?? project?.client_company_id;
  const clientColor = useSelect('clients', (clients) =>
    isOfTask && clientId ? colorsByCompany(clients).get(clientId) : undefined,
  );
  // `people` may be an empty list: no avatars are drawn then, but the mark stays hidden from
  // screen readers.
  const { people, project: badge, chip } = chatMark(chat, project, clientColor);

  return (
    // The title names the people already.
    <span className="tlm-chat-mark" aria-hidden={people !== undefined}>
      {people && people.length > 0 && (
        <AvatarGroup size="xs" users={people.map(({ avatar, ...person }) => ({ ...person, image_url: avatar }))} />
      )}
      {badge && <ProjectBadge project={badge} className="max-w-11.5!" />}
      {chip && (
        <HoverTooltip text={chip.title} className="inline-flex">
          <span className="tlm-project tlm-num px-1" style={{ backgroundColor: chip.color, color: chip.textColor }}>
            {chip.text}
          </span>
        </HoverTooltip>
      )}
      {isOfTask && !badge && (
        <span aria-hidden="true" className="text-ink-3">
          --
        </span>
      )}
    </span>
  );
}

/** Of the clients that a company still works for; the first one of a company counts. */
const colorsByCompany = memoizeByList((clients: readonly Client[]) => {
  const current = clients.filter(({ status }) => !INACTIVE_CLIENT_STATUSES.has(status));
  // A `Map` keeps the last value of a repeated key, so the list is reversed to let the first
  // client win: red, then blue for company 7 gives red. `toReversed` makes a copy.
  return new Map(current.toReversed().map(({ client_company_id, color }) => [client_company_id, color]));
});
