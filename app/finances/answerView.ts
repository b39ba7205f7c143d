import type { FunctionComponent } from 'react';

/** What the view of an answer is given. */
interface AnswerViewProps<Payload> {
  readonly payload: Payload;
  /** The month that was asked for, "YYYY-MM"; empty when none was chosen, none where the question has no month. */
  readonly initialMonth: string | null;
}

export type AnswerView<Payload> = FunctionComponent<AnswerViewProps<Payload>>;
