/** An amount or a count of hours that may come as decimal text: read it with `Number`. */
export type Amount = number | string;

/** A yes or no that may come as 1 or 0. */
export type Flag = boolean | 0 | 1;
