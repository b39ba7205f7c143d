/*
 * Lists clients with a badge, a score out of 100 and the signals behind it. The tone of a row
 * picks its look from a table, and the tones together pick the heading. Rows are drawn in the
 * order in which they arrive, so "worst first" holds only if the payload is already sorted that
 * way.
 */
import { TextWithAmounts } from '#components/presentation/TextWithAmounts.tsx';
import { counted } from '#core/lib/counted.ts';
import type { FinanceAnswers } from '#core/records/finances.ts';
import type { HealthTone } from '#core/records/financeSignals.ts';
import type { AnswerView } from '../answerView.ts';
import { NothingFound, SignalList } from './SignalList.tsx';
import { type Severity, SignalRow } from './SignalRow.tsx';

/**
 * What a tone decides about a row: the colour of its edge, and the word and colour of its badge.
 */
interface ToneLook {
  readonly severity: Severity;
  readonly label: string;
  readonly badge: string;
}

/**
 * Has a name of its own because it is also the look for a client whose tone is null or not in the
 * table.
 */
const WATCH: ToneLook = { severity: 'warning', label: 'Watch', badge: 'badge-warning' };
const HEALTH_TONES: Readonly<Record<HealthTone, ToneLook>> = {
  at_risk: { severity: 'danger', label: 'At risk', badge: 'badge-danger' },
  watch: WATCH,
  healthy: { severity: 'success', label: 'Healthy', badge: 'badge-success' },
};

/**
 * Fixed text about a score that is worked out elsewhere. It has to be edited by hand when the
 * scoring changes.
 */
const FOOTNOTE =
  "Composite of past-due A/R, revenue trend, overdue tasks, contact recency, and open blockers. Score starts at 100 and subtracts capped penalties per signal. Signal only — a low score points you at a conversation, it doesn't prescribe one.";

/** How clients are doing, the worst first. */
export const ClientHealthAnswer: AnswerView<FinanceAnswers['client_health']> = ({ payload: { count, rows } }) => {
  if (count === 0) {
    return (
      <NothingFound>
        No active clients to rank yet — health scoring kicks in once you have active clients with projects.
      </NothingFound>
    );
  }
  // A null tone counts as troubled, in line with the Watch badge it gets. With one null and one
  // healthy row this is 1, and the heading says "1 client needs attention, worst first:".
  const troubled = rows.filter(({ tone }) => tone !== 'healthy').length;
  return (
    <SignalList
      head={
        troubled > 0
          ? `${counted(troubled, 'client')} need${troubled === 1 ? 's' : ''} attention, worst first:`
          : `All ${counted(count, 'active client')} look healthy — ranked anyway, worst first:`
      }
      footnote={FOOTNOTE}
    >
      <ul>
        {rows.map(({ client, tone, score, signals }) => {
          // The first fallback covers a missing tone, the second a tone that the table does not
          // know at run time, although the type rules that out. Without the second, taking the
          // look apart would throw.
          const { severity, label, badge } = HEALTH_TONES[tone ?? 'watch'] ?? WATCH;
          // The signals' own texts serve as keys, so they need to differ within one client.
          return (
            <SignalRow
              key={client.id}
              severity={severity}
              title={client.name}
              tags={
                <>
                  <span className={`tlm-badge text-10 uppercase ${badge}`}>{label}</span>
                  <span className="ml-auto text-12 font-normal text-ink-3">
                    <span className="tlm-num">{score}</span>/100
                  </span>
                </>
              }
            >
              {signals.length === 0 && (
                <p className="text-ink-3">No signals firing — paid up, on schedule, in contact.</p>
              )}
              <ul className="text-ink-3">
                {signals.map((signal) => (
                  <li key={signal}>
                    <TextWithAmounts text={signal} />
                  </li>
                ))}
              </ul>
            </SignalRow>
          );
        })}
      </ul>
    </SignalList>
  );
};
