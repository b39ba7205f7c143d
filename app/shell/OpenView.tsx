import { isChatOf } from '#components/chat/list/isChatOf.ts';
import type { ChatEntry } from '#core/records/chatEntry.ts';
import type { CurrentView } from '#core/store/state.ts';
import { useAppContext, useSelect } from '#core/store/useAppContext.ts';
import { ErrorBoundary } from '#ui/errors/ErrorBoundary.tsx';
import { OnDemand } from '#ui/loading/onDemand.tsx';
import { views, type ViewPropsByType } from '../views.ts';

interface OpenViewProps {
  /** Only a view that is open there is drawn: over the page, or beside the list of chats. */
  readonly position: CurrentView['position'];
  /** Chats besides those of tasks, one of which may be the view's. */
  readonly entries?: readonly ChatEntry[];
}

/** The task, project, invoice or timer that is open. */
export function OpenView({ position, entries = NONE }: OpenViewProps) {
  const { state, closeView } = useAppContext();
  const view = state.currentView;
  if (view?.position !== position || !(view.type in views)) return null;
  const type = view.type as keyof ViewPropsByType;
  const onClose = () => closeView();
  return (
    <ErrorBoundary
      key={`${type} ${view.id}`}
      label={`${type}-chat`}
      fallbackTitle="This chat couldn't open"
      onReset={onClose}
    >
      <View view={view} type={type} entries={entries} onClose={onClose} />
    </ErrorBoundary>
  );
}

const NONE: readonly never[] = [];

interface ViewProps {
  readonly view: CurrentView;
  readonly type: keyof ViewPropsByType;
  readonly entries: readonly ChatEntry[];
  readonly onClose: () => void;
}

function View({ view: { id, position, data }, type, entries, onClose }: ViewProps) {
  const isOfView = (chat: ChatEntry) => isChatOf(chat, type, id);
  const ofTask = useSelect('chats', (chats) => chats.find(isOfView));
  const info = ofTask ?? entries.find(isOfView);
  const shared = { position, initialRoom: data?.initialRoom, onClose };
  switch (type) {
    case 'task':
      return (
        <OnDemand
          load={views.task}
          props={{ ...shared, taskId: id, taskInfo: info, unread: data?.unread_by_room && data }}
        />
      );
    case 'project':
      return <OnDemand load={views.project} props={{ ...shared, projectId: id, projectInfo: info }} />;
    case 'invoice':
      return <OnDemand load={views.invoice} props={{ ...shared, invoiceId: id, invoiceInfo: info }} />;
    case 'timer':
      return <OnDemand load={views.timer} props={{ ...shared, timerId: id, isForChat: data?.origin !== 'timer' }} />;
  }
}
