import { TrendingUp } from 'lucide-react';
import { Confidential } from '#components/presentation/Confidential.tsx';
import { usePresentationMode } from '#components/presentation/usePresentationMode.ts';
import { readDay } from '#core/lib/time.ts';
import type { Noticing, OverBudget, SlippingTask } from '#core/records/weekReview.ts';
import { getNeedsNoticing } from '#core/services/weekReview.ts';
import { Loaded } from '#ui/loading/Loaded.tsx';
import { Spinner } from '#ui/loading/Spinner.tsx';
import { useRequest } from '#ui/loading/useRequest.ts';

/** What drifts: tasks that are planned again and again, and contracts over their budget. */
export function NeedsNoticingPanel() {
  const noticing = useRequest('noticing', load);
  return (
    <Loaded
      request={noticing}
      skeleton={
        <p className="tlm-empty">
          <Spinner size="lg" />
        </p>
      }
      isEmpty={({ slipping, over_budget }) => slipping.length + over_budget.length === 0}
      empty={`Nothing is drifting. No task has been pushed ${timesIn(noticing.data)} times, and no contract is over its budget.`}
    >
      {(found) => (
        <div className="grid grid-cols-2 items-start gap-4 @max-[1000px]:grid-cols-1">
          {found.slipping.length > 0 && (
            <section className="tlm-card">
              <h2 className="tlm-card-head">
                Being pushed
                <small className="text-12 font-normal text-ink-3">
                  moved {timesIn(found)} times or more, still open
                </small>
              </h2>
              <ul>
                {found.slipping.map((task) => (
                  <PushedTask key={task.task_id} {...task} />
                ))}
              </ul>
            </section>
          )}
          {found.over_budget.length > 0 && (
            <section className="tlm-card">
              <h2 className="tlm-card-head">Over budget</h2>
              <ul>
                {found.over_budget.map((contract) => (
                  <OverspentContract key={contract.contract_id} {...contract} />
                ))}
              </ul>
            </section>
          )}
        </div>
      )}
    </Loaded>
  );
}

async function load(signal: AbortSignal): ReturnType<typeof getNeedsNoticing> {
  const answer = await getNeedsNoticing(signal);
  return answer.success ? answer : { ...answer, message: answer.message || "Couldn't load this. Try again." };
}

const timesIn = (noticing: Noticing | undefined) => noticing?.slip_threshold || 3;

const ROW = 'flex min-h-11 items-center gap-x-3 gap-y-0.5 border-t border-line px-4 py-1.5';
const NAME = 'min-w-0 flex-1 truncate @max-[600px]:whitespace-normal';

function PushedTask({ times_moved, title, project_acronym, last_scheduled_for }: SlippingTask) {
  const lastDay = readDay(last_scheduled_for)?.format('MMM D');
  return (
    <li className={`${ROW} @max-[600px]:flex-wrap`}>
      <span className="tlm-badge badge-warning tlm-num min-w-8.5 justify-center">{times_moved}×</span>
      <span className={`${NAME} @max-[600px]:basis-3/5`} title={title}>
        {title}
      </span>
      {project_acronym && <span className="text-12 whitespace-nowrap text-ink-3">{project_acronym}</span>}
      {lastDay && (
        <span className="text-12 whitespace-nowrap text-ink-3 @max-[600px]:basis-full @max-[600px]:pl-11.5">
          last set for {lastDay}
        </span>
      )}
    </li>
  );
}

function OverspentContract({ name, label }: OverBudget) {
  const { hides } = usePresentationMode();
  const isMoney = /\p{Sc}/u.test(label); // others are in hours
  return (
    <li className={ROW}>
      <TrendingUp className="tlm-i flex-none" />
      <span className={NAME} title={name ?? undefined}>
        {name || '—'}
      </span>
      <span className="ml-auto text-12 font-medium whitespace-nowrap text-danger-ink">
        <Confidential isHidden={isMoney && hides('clientRate')}>{label}</Confidential>
      </span>
    </li>
  );
}
