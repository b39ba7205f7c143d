import { Check } from 'lucide-react';
import type { CSSProperties } from 'react';
import { lightenColor, readableInk } from '#core/lib/colors.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { useOpenProject } from '../openProject.ts';
import { allowedStatuses, toggleStatus } from './allowedStatuses.ts';

/** Which of the company's statuses tasks of the project can have. */
export function StatusChoice(label: { readonly 'aria-labelledby': string }) {
  const { statusList, setStatusList, saved } = useOpenProject();
  const { statusLists, dark } = useAppContext().state;
  const all = statusLists.map(({ value }) => value);
  const allowed = allowedStatuses(statusList, all);
  return (
    <div role="group" {...label} className="flex flex-wrap gap-1.5">
      {statusLists.map(({ value, title, color }) => {
        const isOn = allowed.includes(value);
        const ground = lightenColor(color, 0.9, dark);
        const tint: CSSProperties = { backgroundColor: ground, color: readableInk(color, ground) };
        return (
          <button
            key={value}
            type="button"
            aria-pressed={isOn}
            className={`inline-flex h-6.5 items-center gap-1 rounded-[6px] px-2.5 text-12 font-medium pointer-coarse:h-9 ${isOn ? '' : 'text-ink-3 ring-1 ring-fill-strong ring-inset'}`}
            style={isOn ? tint : undefined}
            onClick={() => setStatusList(toggleStatus(value, statusList, all, saved?.project.status_list))}
          >
            {isOn && <Check className="tlm-i tlm-i-12" />}
            {title}
          </button>
        );
      })}
    </div>
  );
}
