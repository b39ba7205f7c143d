/** What somebody wanted to know when an answer missed the point. */
interface AnswerFeedbackRow {
  readonly company_user_id: number;
  /** Of a suggested question, or "freetext". */
  readonly question_key: string;
  readonly question_text: string;
  readonly note: string | null;
  readonly created_at: string;
}

export interface FinanceRecords {
  answerFeedback: AnswerFeedbackRow[];
}
