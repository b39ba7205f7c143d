import { sameId } from '#core/lib/sameId.ts';
import type { CurrentView } from '#core/store/state.ts';
import { useAppContext, useSelect } from '#core/store/useAppContext.ts';
import { ErrorBoundary } from '#ui/errors/ErrorBoundary.tsx';
import { type Load, OnDemand } from '#ui/loading/onDemand.tsx';
import { views, type ViewPropsByType } from '../views.ts';

/** The task, project or invoice that is open over the page. */
export function StandaloneView() {
  const { state, closeView } = useAppContext();
  const view = state.currentView;
  if (view?.position !== 'standalone' || !(view.type in views)) return null;
  const type = view.type as keyof ViewPropsByType;
  const onClose = () => closeView();
  return (
    <ErrorBoundary
      key={`${type} ${view.id}`}
      label={`${type}-chat`}
      fallbackTitle="This chat couldn't open"
      onReset={onClose}
    >
      <View view={view} type={type} onClose={onClose} />
    </ErrorBoundary>
  );
}

interface ViewProps {
  readonly view: CurrentView;
  readonly type: keyof ViewPropsByType;
  readonly onClose: () => void;
}

function View({ view: { id, position, data }, type, onClose }: ViewProps) {
  const info = useSelect('chats', (chats) =>
    chats.find((chat) => sameId(chat.id, id) || sameId(chat[`${type}_id`], id)),
  );
  const shared = { position, initialRoom: data?.initialRoom, onClose };
  switch (type) {
    case 'task':
      return draw(views.task, { ...shared, taskId: id, taskInfo: info });
    case 'project':
      return draw(views.project, { ...shared, projectId: id, projectInfo: info });
    case 'invoice':
      return draw(views.invoice, { ...shared, invoiceId: id, invoiceInfo: info });
  }
}

function draw<Props extends object>(load: Load<Props> | undefined, props: Props) {
  return load && <OnDemand load={load} props={props} />;
}
