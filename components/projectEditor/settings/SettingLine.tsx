import { type ReactNode, useId } from 'react';

interface SettingLineProps {
  readonly title: string;
  /** What it is good for. */
  readonly text?: string;
  readonly isDanger?: boolean;
  /** The control, given the id of its title. */
  readonly children: (titleId: string) => ReactNode;
}

/** A setting of the project beside its name, or below it where there is no room. */
export function SettingLine({ title, text, isDanger = false, children }: SettingLineProps) {
  const id = useId();
  return (
    <div className="grid grid-cols-1 items-baseline gap-x-6 gap-y-2 border-b border-line py-3 last:border-0 @xl:grid-cols-[256px_minmax(0,1fr)]">
      <div>
        <h3 id={id} className={`text-14 font-medium ${isDanger ? 'text-danger-ink' : ''}`}>
          {title}
        </h3>
        {text && <p className="mt-0.5 text-12 text-ink-3">{text}</p>}
      </div>
      <div>{children(id)}</div>
    </div>
  );
}
