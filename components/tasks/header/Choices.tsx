import type { ReactNode } from 'react';
import { useOpenTask } from '../open/openTask.ts';

/** What is chosen of the open task, out of use once it is deleted. */
export function Choices({ children }: { readonly children: ReactNode }) {
  const { isDeleted } = useOpenTask();
  return (
    <fieldset disabled={isDeleted} className="contents disabled:[&_button]:opacity-60">
      {children}
    </fieldset>
  );
}
