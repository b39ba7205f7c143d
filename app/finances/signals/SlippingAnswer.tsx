/*
 * Lists clients whose revenue has dropped, with the reason as the payload words it. A client
 * marked dormant gets a quieter edge and a tag, the others the warning edge. With a count of zero
 * a sentence takes the list's place.
 */
import { TextWithAmounts } from '#components/presentation/TextWithAmounts.tsx';
import { counted } from '#core/lib/counted.ts';
import type { FinanceAnswers } from '#core/records/finances.ts';
import type { AnswerView } from '../answerView.ts';
import { NothingFound, SignalList } from './SignalList.tsx';
import { SignalRow, SignalTag } from './SignalRow.tsx';

/**
 * The 25% and the 3 months are stated here and again in the message for an empty list, but not
 * applied in either place. Change both texts along with the rule.
 */
const FOOTNOTE =
  'Trailing 3 months vs prior 3 months, accrual basis. Threshold: >25% drop, or dormant. Signal only — many drops have clean reasons (project finished, seasonal, intentional wind-down).';

/** Clients that bring in less than before. */
export const SlippingAnswer: AnswerView<FinanceAnswers['slipping']> = ({ payload: { count, rows } }) => {
  if (count === 0) {
    return (
      <NothingFound>
        Nothing slipping — every active client kept their trailing 3-month revenue inside the 25% slip threshold.
      </NothingFound>
    );
  }
  // For a client that is not dormant the tags are false, which React renders as nothing.
  return (
    <SignalList head={`${counted(count, 'client')} with slipping revenue:`} footnote={FOOTNOTE}>
      <ul>
        {rows.map(({ client, dormant, signal }) => (
          <SignalRow
            key={client.id}
            severity={dormant ? 'secondary' : 'warning'}
            title={client.name}
            tags={dormant && <SignalTag>dormant</SignalTag>}
          >
            <TextWithAmounts text={signal} />
          </SignalRow>
        ))}
      </ul>
    </SignalList>
  );
};
