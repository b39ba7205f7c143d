/*
 * Lists projects with admin time that is not billed, one row each, under a heading that counts
 * them. What is said about a project comes ready-made in its signal, and a count of zero gives a
 * sentence in place of the list.
 */
import { TextWithAmounts } from '#components/presentation/TextWithAmounts.tsx';
import { counted } from '#core/lib/counted.ts';
import { formatClientProjectTitle } from '#core/lib/names.ts';
import type { FinanceAnswers } from '#core/records/finances.ts';
import type { AnswerView } from '../answerView.ts';
import { NothingFound, SignalList } from './SignalList.tsx';
import { SignalRow } from './SignalRow.tsx';

const FOOTNOTE =
  'Admin-user time only (proxy for owner; a dedicated owner flag will sharpen this later). Internal projects count too — judgment call whether that\'s "working for free" or appropriate investment.';

/** Projects with the owner's time on no invoice. */
export const FreeTimeAnswer: AnswerView<FinanceAnswers['free_time']> = ({ payload: { count, rows } }) => {
  // The 5 hours and 90 days in this message are plain words. No row is filtered by them here, so
  // they must follow the rule that builds the payload.
  if (count === 0) {
    return (
      <NothingFound>
        Nothing unbilled above the 5-hour threshold — admin hours over the last 90 days are either invoiced or below 5h
        per project.
      </NothingFound>
    );
  }
  // A row may come without a project id, in which case its position becomes the key.
  return (
    <SignalList head={`${counted(count, 'project')} with admin time on the meter:`} footnote={FOOTNOTE}>
      <ul>
        {rows.map(({ project_id, client_name, project_name, signal }, at) => (
          <SignalRow key={project_id ?? at} title={formatClientProjectTitle(client_name, project_name, ' — ')}>
            <TextWithAmounts text={signal} />
          </SignalRow>
        ))}
      </ul>
    </SignalList>
  );
};
