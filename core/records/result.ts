/**
 * What every request resolves to. Test `success`, show `message`.
 * The answer's own fields lie beside it; `T` names those that the caller reads.
 */
export type ServiceResult<T extends object = Record<string, unknown>> = ServiceSuccess<T> | ServiceFailure;

export type ServiceSuccess<T extends object = Record<string, unknown>> = {
  readonly success: true;
  readonly message?: string;
} & Readonly<T>;

export interface ServiceFailure {
  readonly success: false;
  /** HTTP status, when the server answered. */
  readonly status?: number | string;
  /** What the server says to the person. */
  readonly message?: string;
  readonly error?: string;
  /** Per field of the form that was sent. */
  readonly errors?: Readonly<Record<string, readonly string[]>>;
  /** The session could not be renewed. */
  readonly authExpired?: true;
  /** The person who asked has signed out since: say nothing. */
  readonly senderGone?: true;
  readonly code?: string;
}
