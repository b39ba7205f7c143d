import { AlarmClock, Clock, TriangleAlert } from 'lucide-react';
import { useContext } from 'react';
import { useProject } from '#components/projects/useProject.ts';
import { lightenColor, readableInk } from '#core/lib/colors.ts';
import { listedTitle } from '#core/lib/listedTitle.ts';
import { formatClientProjectTitle } from '#core/lib/names.ts';
import type { Task } from '#core/records/task.ts';
import { StoreContext, useSelect } from '#core/store/useAppContext.ts';
import { rowLabel } from '#ui/lists/rowLabel.ts';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';
import { passFocusOn } from '#ui/overlay/passFocusOn.ts';
import type { PipelineReason } from './pipelineReasons.ts';
import type { PipelineEntry } from './sortPipeline.ts';

interface PipelineCardProps {
  readonly entry: PipelineEntry;
  readonly onSnooze: (taskId: Task['id']) => void;
}

const REASON_BADGES: Readonly<Record<PipelineReason['key'], string>> = {
  priority: 'badge-danger',
  planned: 'badge-primary',
  touched: '',
};

/** A task with what makes it worth raising. */
export function PipelineCard({ entry: { task, status, stage, reasons }, onSnooze }: PipelineCardProps) {
  const store = useContext(StoreContext)!;
  const project = useProject(task.project_id);
  const isDark = useSelect('dark', Boolean);
  return (
    <div
      role="presentation" // by keyboard, its title opens it
      className="tlm-board-card"
      onClick={() => store.openView('task', task.id, 'standalone')}
    >
      <div className="flex items-start gap-1">
        <button type="button" className="flex-1 text-left leading-[18px] font-medium wrap-anywhere">
          {listedTitle(task.title) || 'Untitled task'}
        </button>
        {stage?.isStale && (
          <HoverTooltip text="Snooze — defer to tomorrow" className="-my-1 -mr-1 inline-flex">
            <button
              ref={passFocusOn}
              type="button"
              className="tlm-btn btn-ghost btn-icon btn-sm text-ink-3"
              aria-label={rowLabel('Snooze task', task.title)}
              onClick={(event) => {
                event.stopPropagation();
                onSnooze(task.id);
              }}
            >
              <AlarmClock className="tlm-i tlm-i-14" />
            </button>
          </HoverTooltip>
        )}
      </div>
      <p className="my-1.5 flex flex-wrap gap-1">
        {reasons.map(({ key, label }) => (
          <span key={key} className={`tlm-badge h-4.5! ${REASON_BADGES[key]}`}>
            {label}
          </span>
        ))}
      </p>
      <p className="flex items-center gap-2.5 text-11 text-ink-3">
        {project && (
          <span className="truncate">{formatClientProjectTitle(project.client_name, project.name, ' — ')}</span>
        )}
        {status?.title && (
          <span className="flex-none" style={{ color: inkOf(status.color, isDark) }}>
            {status.title}
          </span>
        )}
        {stage && (
          <HoverTooltip text={stage.tooltip} className="ml-auto flex-none">
            <span className={`inline-flex items-center gap-1 ${stage.isStale ? 'font-semibold text-warning-ink' : ''}`}>
              {stage.isStale ? <TriangleAlert className="tlm-i tlm-i-12" /> : <Clock className="tlm-i tlm-i-12" />}
              {stage.label}
            </span>
          </HoverTooltip>
        )}
      </p>
    </div>
  );
}

/** On a card. */
const inkOf = (color: string, isDark: boolean) => readableInk(color, lightenColor(color, 1, isDark));
