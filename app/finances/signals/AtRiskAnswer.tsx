/*
 * Turns the at-risk payload into a list with one row for each contract and one line for each of
 * its risks, or into a reassuring sentence when the count is zero. The wording of a risk comes
 * with the payload; only its heading is chosen here.
 */
import { TextWithAmounts } from '#components/presentation/TextWithAmounts.tsx';
import { counted } from '#core/lib/counted.ts';
import type { FinanceAnswers } from '#core/records/finances.ts';
import type { AnswerView } from '../answerView.ts';
import { NothingFound, SignalList } from './SignalList.tsx';
import { SignalRow, SignalTag } from './SignalRow.tsx';

/**
 * A type without an entry is shown under its raw key, so "lost" with the signal "gone" reads
 * "lost: gone" instead of losing its heading.
 */
const RISK_TYPE_LABELS: Readonly<Record<string, string>> = {
  delivery_overdue: 'Delivery overdue',
  milestone_closed_no_invoice: 'Money on the table',
  stale_rate: 'Rate stale',
};

/** Contracts that need a look. */
export const AtRiskAnswer: AnswerView<FinanceAnswers['at_risk']> = ({ payload: { count, rows } }) => {
  if (count === 0) {
    return (
      <NothingFound>
        Nothing at risk right now — every active contract is on schedule, billed where billable, and on a fresh rate.
      </NothingFound>
    );
  }
  // An empty name is replaced just like a null one. Risks carry no id, so their position is the
  // key. No severity is passed, which leaves the rows with SignalRow's default edge.
  return (
    <SignalList head={`${counted(count, 'contract')} with risk signals:`}>
      <ul>
        {rows.map(({ contract, risks }) => (
          <SignalRow
            key={contract.id}
            title={contract.name || '(unnamed contract)'}
            tags={contract.type && <SignalTag>{contract.type}</SignalTag>}
          >
            {risks.map(({ type, signal }, at) => (
              <p key={at}>
                <span className="text-ink-3">{RISK_TYPE_LABELS[type] ?? type}:</span> <TextWithAmounts text={signal} />
              </p>
            ))}
          </SignalRow>
        ))}
      </ul>
    </SignalList>
  );
};
