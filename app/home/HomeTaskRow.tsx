import { usePlaces } from '#core/navigation/usePlaces.ts';
import type { SummaryTask } from '#core/records/ownerSummary.ts';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';
import { HomeRow } from './HomeRow.tsx';

interface HomeTaskRowProps extends SummaryTask {
  /** Why the task is listed, in a word or two. */
  readonly note: string | undefined;
  readonly noteTooltip?: string;
}

/** A task, which opens by a click where there is a view for it. */
export function HomeTaskRow({ id, title, project, note, noteTooltip }: HomeTaskRowProps) {
  const { hasView } = usePlaces();
  return (
    <HomeRow
      title={title || 'Untitled task'}
      detail={project}
      note={
        note && (
          <HoverTooltip text={noteTooltip} className={toneOf(note)}>
            {note}
          </HoverTooltip>
        )
      }
      to={hasView('task') ? `?task_id=${encodeURIComponent(id)}` : undefined}
    />
  );
}

function toneOf(note: string): string | undefined {
  if (/overdue|late|critical/i.test(note)) return 'text-danger-ink';
  if (/today|urgent/i.test(note)) return 'text-warning-ink';
  return undefined;
}
