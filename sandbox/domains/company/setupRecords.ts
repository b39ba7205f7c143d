import type { SetupCard } from '#core/records/setupCard.ts';

/** What somebody did with a card. */
export interface SetupCardRow extends SetupCard {
  readonly company_user_id: number;
  readonly changed_at: string;
}

export interface SetupRecords {
  /** Whoever has no row for a card has not looked at it yet. */
  setupCards: SetupCardRow[];
}
