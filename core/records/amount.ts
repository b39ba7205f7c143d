/** A number that may come as decimal text. */
export type Amount = number | string;
