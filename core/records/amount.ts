/** A number that may come as decimal text. */
export type Amount = number | string;

/** Whom an amount concerns: what clients pay, what work costs the company, or what it keeps. */
export type MoneyKind = 'clientRate' | 'workerRate' | 'profit';
