import type { Maybe, Reader } from '../records/record.ts';

/** The reader of each field that an answer is expected to have. */
export type ExpectedFields = Readonly<Record<string, Reader<unknown>>>;

/** The answer that such readers make, so that its type need not be written down. */
export type AnswerOf<Expected extends ExpectedFields> = {
  readonly [Name in keyof Expected as Expected[Name] extends Maybe<unknown> ? never : Name]: ReadBy<Expected[Name]>;
} & {
  readonly [Name in keyof Expected as Expected[Name] extends Maybe<unknown> ? Name : never]?:
    | ReadBy<Expected[Name]>
    | (IsNeverNull<ReadBy<Expected[Name]>> extends true ? never : null);
};

type ReadBy<Field> = Field extends Reader<infer Value> ? Value : never;

/** Null is read as an empty list, or as no values by key. */
type IsNeverNull<Value> = Value extends readonly unknown[] ? true : string extends keyof Value ? true : false;
