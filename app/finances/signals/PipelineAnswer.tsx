/*
 * Shows two lists under one footnote: clients on their way in, and contracts not yet settled. Each
 * has its own count and heading and drops out when that count is zero. Both kinds of row end in
 * PipelineRow, which gives them the same look.
 */
import { TextWithAmounts } from '#components/presentation/TextWithAmounts.tsx';
import { formatClientProjectTitle } from '#core/lib/names.ts';
import type { FinanceAnswers } from '#core/records/finances.ts';
import type { AnswerView } from '../answerView.ts';
import { NothingFound, SignalList } from './SignalList.tsx';
import { SignalRow, SignalTag } from './SignalRow.tsx';

/**
 * The 14 days are not checked here; whether an item has stalled arrives as a flag on its row.
 */
const FOOTNOTE =
  'Clients in lead/new/nurturing/churn-risk/dormant + contracts in proposed/sent/signed. Items idle 14+ days marked stalled — still moving, just slower.';

/** Clients and contracts on their way. */
export const PipelineAnswer: AnswerView<FinanceAnswers['pipeline']> = ({ payload }) => {
  const { clients_count, clients, contracts_count, contracts } = payload;
  // Both counts must be zero. With 0 clients and 1 contract the list is still drawn, with the
  // contracts alone.
  if (clients_count === 0 && contracts_count === 0) {
    return (
      <NothingFound>
        No clients in pipeline statuses and no contracts in proposal stages — nothing currently moving.
      </NothingFound>
    );
  }
  // Id and names are taken out of a row to make its key and title, and the rest is spread into
  // PipelineRow. Fields of the payload therefore have to keep the names of that component's props.
  return (
    <SignalList footnote={FOOTNOTE}>
      {clients_count > 0 && (
        <>
          <h3 className="mb-2 font-medium">Clients ({clients_count})</h3>
          <ul>
            {clients.map(({ id, name, ...row }) => (
              <PipelineRow key={id} {...row} title={name} />
            ))}
          </ul>
        </>
      )}
      {contracts_count > 0 && (
        <>
          <h3 className="mt-3 mb-2 font-medium first:mt-0">Contracts ({contracts_count})</h3>
          <ul>
            {contracts.map(({ id, client_name, name, ...row }) => (
              <PipelineRow
                key={id}
                {...row}
                title={formatClientProjectTitle(client_name, name || '(unnamed contract)', ' — ')}
              />
            ))}
          </ul>
        </>
      )}
    </SignalList>
  );
};

interface PipelineRowProps {
  readonly title: string;
  /**
   * Optional as well as nullable, so that rows without a type fit too; they simply get no tag.
   */
  readonly type?: string | null;
  /**
   * Sets both the quieter edge and the "stalled" tag.
   */
  readonly stalled: boolean;
  readonly signal: string;
}

function PipelineRow({ title, type, stalled, signal }: PipelineRowProps) {
  return (
    <SignalRow
      severity={stalled ? 'secondary' : 'warning'}
      title={title}
      tags={
        <>
          {type && <SignalTag>{type}</SignalTag>}
          {stalled && <SignalTag>stalled</SignalTag>}
        </>
      }
    >
      <TextWithAmounts text={signal} />
    </SignalRow>
  );
}
