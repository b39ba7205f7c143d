/*
 * Shows timer cards in the situations that change their look. The sample timers and the projects,
 * each joined with its contracts, are put into a sample store, and Cards reads the timers back
 * from that store. The cards therefore have to be rendered inside SampleStore.
 */
import { TimerItem } from '#components/timers/card/TimerItem.tsx';
import { now } from '#core/lib/time.ts';
import type { Timer } from '#core/records/timer.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { projects } from '#testing/samples/agency.ts';
import { sampleContract } from '#testing/samples/contract.ts';
import { sampleTimer } from '#testing/samples/timer.ts';
import { SampleStore } from './SampleStore.tsx';
import type { SectionProps } from './sections.ts';
import { Specimen } from './Specimen.tsx';

const BEFORE = '2026-11-12 16:41:00';

/** The only contract of some projects. */
const CONTRACTS = [
  { id: 1, project_id: 'p1', budgeted_hours: 40, hours_used: 18.4, is_default: true },
  { id: 2, project_id: 'p3', budgeted_hours: 50, hours_used: 32, is_default: true },
  { id: 3, project_id: 'p4', is_default: false },
  { id: 4, project_id: 'p5', budgeted_hours: 30, hours_used: 27.9, is_default: true },
  { id: 5, project_id: 'p7', budgeted_hours: 10, hours_used: 0, is_default: true },
].map((contract) => sampleContract({ ...contract, name: 'Build', type: 'fixed_price' }));

/**
 * The extra fields are spread last and so win over the defaults, as when the running timer sets
 * its own status. A task id exists only along with a task title: timer 48207 gets "task-48207",
 * and 48198, which has no title, gets null.
 */
const timer = (id: number, seconds: number, project_id: string | null, fields: Partial<Timer>) =>
  sampleTimer({
    id,
    created_at: BEFORE,
    report_at: BEFORE,
    duration: seconds,
    project_id,
    task_id: fields.task_title ? `task-${id}` : null,
    ...fields,
  });

/**
 * A function rather than a constant, because the running timer's start is counted back from the
 * moment of the call: 4365 seconds, or 1 h 12 min 45 s. With a stored duration of 0, that stretch
 * is all of its time.
 */
const sampleTimers = () => [
  timer(48213, 0, 'p1', {
    task_title: 'Rebuild the trail-finder map with clustered pins',
    status: 'running',
    restarted_at: now().subtract(4365, 'second').toISOString(),
    notes: 'Pins now cluster by region; zoom levels next',
  }),
  timer(48207, 7510, 'p5', {
    task_title: 'Booking form loses the dentist',
    notes: 'Reproduced with a second tab open',
  }),
  timer(48198, 510, 'p7', {}),
  timer(48190, 1670, 'p3', {
    task_title: 'Price list for the spring catalogue',
    reviewed_at: BEFORE,
    notes: 'Call with Sam about page 12',
  }),
  timer(48184, 5400, 'p4', { task_title: 'Colours', is_paid: true, notes: '<p>Two <b>drafts</b></p><p>one kept</p>' }),
  timer(48181, 900, null, { company_user_id: 1002, is_ai_assisted: true }),
  timer(48180, 900, 'p2', { notes: Array.from({ length: 12 }, (_, at) => `Commit ${at + 1}`).join('\n') }),
];

export default function TimerCards({ isDark }: SectionProps) {
  // Projects without a contract get an empty list rather than none. The contract of p5 is the one
  // above 90 % of its budget, with 27.9 of 30 hours or 93 %; p1 stands at 46 %, p3 at 64 %, and p4
  // has no budget at all.
  const withContracts = projects.map((project) => ({
    ...project,
    active_contracts: CONTRACTS.filter((contract) => contract.project_id === project.id),
  }));
  return (
    <SampleStore isDark={isDark} more={{ projects: withContracts, timers: sampleTimers() }}>
      <Specimen
        label="Running, over 90 % of its budget, short, reviewed, paid, a colleague's, with a long note"
        className="flex w-[350px] max-w-full flex-col gap-2 rounded-card bg-surface p-4"
      >
        <Cards />
      </Specimen>
    </SampleStore>
  );
}

function Cards() {
  const { state } = useAppContext();
  return state.timers.map((one) => <TimerItem key={one.id} timer={one} onEdit={NOTHING} />);
}

/**
 * One shared function, so the cards get the same onEdit on each render.
 */
const NOTHING = () => undefined;
