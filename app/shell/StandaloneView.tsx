import { createElement, Suspense } from 'react';
import { ErrorBoundary } from '#core/feedback/ErrorBoundary.tsx';
import { sameId } from '#core/lib/sameId.ts';
import type { CurrentView } from '#core/store/state.ts';
import { useAppContext, useSelect } from '#core/store/useAppContext.ts';
import { onDemand } from '../onDemand.tsx';
import { views } from '../views.ts';

type ViewType = keyof typeof views;

/** The task, project or invoice that is open over the page. */
export function StandaloneView() {
  const { state, closeView } = useAppContext();
  const view = state.currentView;
  if (view?.position !== 'standalone' || !(view.type in views)) return null;
  const type = view.type as ViewType;
  const onClose = () => closeView();
  return (
    <ErrorBoundary
      key={`${type} ${view.id}`}
      label={`${type}-chat`}
      fallbackTitle="This chat couldn't open"
      onReset={onClose}
    >
      <Suspense>
        <View view={view} type={type} onClose={onClose} />
      </Suspense>
    </ErrorBoundary>
  );
}

interface ViewProps {
  readonly view: CurrentView;
  readonly type: ViewType;
  readonly onClose: () => void;
}

function View({ view, type, onClose }: ViewProps) {
  const info = useSelect('chats', (chats) =>
    chats.find((chat) => sameId(chat.id, view.id) || sameId(chat[`${type}_id`], view.id)),
  );
  return createElement(onDemand(views[type]!), { view, info, onClose });
}
