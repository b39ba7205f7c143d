import { Clock } from 'lucide-react';
import { useMemo } from 'react';
import { sameId } from '#core/lib/sameId.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { ChatPanelView } from '../../chat/panel/ChatPanelView.tsx';
import { useLanguageSettings } from '../../chat/useLanguageSettings.ts';
import type { NewTaskForm } from './newTaskForm.ts';
import { newTaskRooms } from './newTaskRooms.ts';
import { useQueuedMessages } from './useQueuedMessages.ts';

interface NewTaskMessagesProps {
  readonly form: NewTaskForm;
  readonly change: (changes: Partial<NewTaskForm>) => void;
}

/** Nobody can have read what nobody has got. */
const UNREAD = { receipts: undefined, isLoading: false, lastSeenId: undefined, markAsSeen() {} };

/** What is to be said in the chat of a task that is still being written. */
export function NewTaskMessages({ form, change }: NewTaskMessagesProps) {
  const { assigned, messages: queued } = form;
  const me = useSelect('userData', (data) => data?.companyUser);
  const companies = useSelect('my_companies', (all) => all);
  const people = useSelect('company_users', (users) => users);
  const project = useSelect('projects', (projects) => projects.find(({ id }) => sameId(id, form.project_id)));
  const languages = useLanguageSettings();
  const { id = 0, name = '', company_id = 0 } = me ?? {};

  const conversation = useQueuedMessages(queued, (messages) => change({ messages }), { id, name });
  const { messages } = conversation;
  const tabs = useMemo(
    () => newTaskRooms({ ownCompanyId: company_id, companies, people, project, taking: [id, ...assigned], messages }),
    [company_id, companies, people, project, id, assigned, messages],
  );
  const mentionable = useMemo(() => [...new Set(tabs.flatMap(({ users }) => users))], [tabs]);

  return (
    <>
      <p className="flex h-11 flex-none items-center gap-2 border-b border-line px-4 text-12 text-ink-3">
        <Clock className="tlm-i tlm-i-14" />
        Messages will be sent when task is created
      </p>
      <div className="min-h-0 flex-1">
        <ChatPanelView
          entityType="task"
          entityId={form.id}
          conversation={conversation}
          tabs={tabs}
          defaultRoom={company_id}
          showTabs={tabs.length > 1}
          mentionableUsers={mentionable}
          placeholder="Write a message to assignees..."
          autoFocusInput={false}
          receipts={UNREAD}
          languages={languages}
        />
      </div>
    </>
  );
}
