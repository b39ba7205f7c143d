/*
 * Shows how much is owed in total and by whom, with a row for each client coloured by the age of
 * its oldest debt. The total is added up here from the rows, while the number of clients beside it
 * is taken from the payload.
 */
import { Money } from '#components/presentation/Money.tsx';
import { TextWithAmounts } from '#components/presentation/TextWithAmounts.tsx';
import { counted } from '#core/lib/counted.ts';
import { addAmounts } from '#core/lib/money.ts';
import type { FinanceAnswers } from '#core/records/finances.ts';
import type { AnswerView } from '../answerView.ts';
import { NothingFound, SignalList } from './SignalList.tsx';
import { SignalRow } from './SignalRow.tsx';

/** Days past due, above which it is serious. */
const LONG = 60;

const FOOTNOTE =
  'Status=sent + past due_date (or past date+30d for invoices without an explicit due_date — backfill of historic dues is filed separately).';

/** Who owes money past its day. */
export const PastDueAnswer: AnswerView<FinanceAnswers['past_due']> = ({ payload: { count, rows } }) => {
  if (count === 0) {
    return <NothingFound>Nobody's past due — every sent invoice is either paid or still within terms.</NothingFound>;
  }
  // The sum matches the count only if the rows hold every client counted. Amounts are added first
  // and rounded for display: 1234.5 and 100.2 make 1334.7, shown as $1,335. A client whose oldest
  // debt is 60 days late still gets the warning edge, and 61 turns it to danger.
  return (
    <SignalList
      head={
        <>
          <Money
            amount={addAmounts(rows.map(({ total_owed }) => total_owed))}
            kind="clientRate"
            format="usWhole"
            className="text-20 font-semibold text-ink"
          />{' '}
          <span className="text-ink-3">owed across {counted(count, 'client')}.</span>
        </>
      }
      footnote={FOOTNOTE}
    >
      <ul>
        {rows.map(({ client, oldest_days, signal }) => (
          <SignalRow key={client.id} severity={oldest_days > LONG ? 'danger' : 'warning'} title={client.name}>
            <TextWithAmounts text={signal} />
          </SignalRow>
        ))}
      </ul>
    </SignalList>
  );
};
