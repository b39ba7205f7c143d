/**
 * What every request resolves to. Test `success`, show `message`.
 * The answer's own fields lie beside it; `T` names those that the caller reads, `Refused` those of a refusal.
 */
export type ServiceResult<T extends object = Record<string, unknown>, Refused extends object = object> =
  | ServiceSuccess<T>
  | (ServiceFailure & Partial<Refused>);

export type ServiceSuccess<T extends object = Record<string, unknown>> = { readonly success: true } & Said<T> &
  Shared<T>;

/** What the server says to the person, unless the answer's `message` is a record such as that of a chat. */
type Said<T> = T extends { readonly message: object } ? unknown : { readonly message?: string };

/** Callers that ask at the same moment get one record, so nobody may sort or change its lists in place. */
type Shared<T extends object> = {
  readonly [Field in keyof T]: T[Field] extends readonly (infer Item)[] ? readonly Item[] : T[Field];
};

export interface ServiceFailure {
  readonly success: false;
  /** HTTP status, when the server answered. */
  readonly status?: number | string;
  /** What the server says to the person. */
  readonly message?: string;
  /** What some requests answer in place of it; ours when there was no answer. */
  readonly error?: string;
  /** Per field of the form that was sent. */
  readonly errors?: Readonly<Record<string, readonly string[]>>;
  /** The wait was ended, by the time limit or by the caller; what the server did is not known. */
  readonly aborted?: true;
  /** The session could not be renewed. */
  readonly authExpired?: true;
  /** The person who asked has signed out since: say nothing. */
  readonly signedOut?: true;
  /** Ours: the person was asked, and thought better of it. There is nothing to say. */
  readonly isOwnChoice?: true;
  /** Ours, when somebody else has changed meanwhile what was to be replaced: what it is by now. The message names it. */
  readonly presentValue?: unknown;
  readonly code?: string;
}
