import type { ReactNode } from 'react';

interface DescribedChoiceProps {
  /** The control's id. Its `aria-describedby` is this with "_text". */
  readonly id: string;
  readonly title: string;
  readonly description: string;
  /** A radio button or a checkbox. */
  readonly children: ReactNode;
}

/** Something to be ticked, with what it does below its name. */
export function DescribedChoice({ id, title, description, children }: DescribedChoiceProps) {
  return (
    <div className="flex gap-2 py-1.5">
      <span className="flex h-5 items-center">{children}</span>
      <div>
        <label htmlFor={id} className="font-medium">
          {title}
        </label>
        <p id={`${id}_text`} className="text-12 text-ink-3">
          {description}
        </p>
      </div>
    </div>
  );
}
