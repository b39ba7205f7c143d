/*
 * Fits the crash log to the shared LogPage: load fetches the crashes and brings the answer into
 * the shape of a log, and CrashCard draws each row. The figures come from one function, called
 * with the loaded stats or, for the time of waiting, with none.
 */
import { type Log, LogPage } from '#components/operator/LogPage.tsx';
import type { Stat } from '#components/operator/StatCards.tsx';
import type { CrashRecord } from '#core/records/operator.ts';
import type { ServiceResult } from '#core/records/result.ts';
import { type CrashStats, getCrashLog } from '#core/services/support.ts';
import { CrashCard } from './CrashCard.tsx';

async function load(isNarrowed: boolean, signal: AbortSignal): Promise<ServiceResult<Log<CrashRecord>>> {
  // Asks for at most 200 crashes. A failed answer is returned as it came, for LogPage to deal
  // with.
  const answer = await getCrashLog({ limit: 200, onlyUnpromoted: isNarrowed }, signal);
  if (!answer.success) return answer;
  return { success: true, rows: answer.crashes, stats: answer.stats ? figuresOf(answer.stats) : [] };
}

/**
 * Without stats the labels stay and the values are undefined. The second figure becomes a warning
 * from 1 on; 0 leaves it plain.
 */
const figuresOf = (stats?: CrashStats): readonly Stat[] => [
  { label: 'Crashes recorded', value: stats?.total.toLocaleString() },
  { label: 'No task yet', value: stats?.unpromoted.toLocaleString(), tone: Boolean(stats?.unpromoted) && 'warning' },
];

/** Where operators see what broke in people's windows. */
export default function CrashLogPage() {
  return (
    <LogPage
      title="Crash log"
      text="A crash only becomes a task once a second person hits the same one. Everything else is recorded here and nowhere else."
      narrowLabel="Only ones with no task"
      load={load}
      awaitedStats={figuresOf()}
      failureText="Couldn't load the crash log."
      empty={(isNarrowed) =>
        isNarrowed ? 'Every recorded crash has a task. Nothing is hiding.' : 'No crashes recorded yet.'
      }
    >
      {(crash, fold) => <CrashCard crash={crash} {...fold} />}
    </LogPage>
  );
}
