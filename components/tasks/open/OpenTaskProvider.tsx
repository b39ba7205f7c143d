import type { ReactNode } from 'react';
import { OpenTaskContext } from './openTask.ts';
import { type OpenTaskProps, useOpenTaskState } from './useOpenTaskState.ts';

interface Props extends OpenTaskProps {
  readonly children: ReactNode;
}

/** Loads a task and gives it to all that is drawn within: `useOpenTask`. Another task begins anew. */
export function OpenTaskProvider(props: Props) {
  return <OneTask key={props.openTaskId} {...props} />;
}

function OneTask({ children, ...props }: Props) {
  return <OpenTaskContext value={useOpenTaskState(props)}>{children}</OpenTaskContext>;
}
