import type { HonoRequest } from 'hono';
import type { Clock } from './clock.ts';
import type { CompanyUserRow } from './domains/accounts/peopleRecords.ts';
import type { FileStore } from './fileStore.ts';
import type { Records } from './records.ts';

/** Who may send a request: "owners" are admins of the company, "staff" its members too, "operators" run the deployment. */
export type Audience = 'everyone' | 'signed-in' | 'staff' | 'owners' | 'operators';

/** One request, as its handler sees it. */
export interface Call {
  readonly records: Records;
  /** The sender's membership in the current company. Only requests for "everyone" may come without one. */
  readonly me: CompanyUserRow;
  /** Values that stood in the path, by the name of their placeholder. */
  readonly path: Readonly<Record<string, string>>;
  /** The query of a GET, the form or JSON body of the others. "key[]" gives a list under "key". */
  readonly sent: Readonly<Record<string, unknown>>;
  readonly files: readonly File[];
  readonly store: FileStore;
  readonly clock: Clock;
  readonly token: string | undefined;
  /** What else came with it: its address, its headers, and the body of a route that `readsBody`. */
  readonly request: HonoRequest;
  /** Tells somebody at once, wherever they are signed in. An event holds only what its receiver may see. */
  readonly notify: (userId: number, event: LiveEvent) => void;
  readonly notifyOfTimer: (userId: number, timer: object) => void;
  /** Puts a mail into the outbox, which `/mails` shows. */
  readonly mail: (mail: Omit<Mail, 'sent_at'>) => void;
}

export interface LiveEvent {
  readonly item_type: string;
  readonly [field: string]: unknown;
}

export interface Mail {
  /** The sender's name, where a person wrote it. */
  readonly from?: string;
  readonly to: string;
  readonly subject: string;
  readonly text: string;
  /** Path within the web client. */
  readonly link?: string;
  /** Path of a stored file. */
  readonly attachment?: string;
  readonly sent_at: string;
}

export interface Route {
  readonly for: Audience;
  /** Fields that must be sent and hold more than blanks. */
  readonly needs?: readonly string[];
  /** Fields that name people, companies, clients or projects: "name", or "clients.name" within a record or each of a list. */
  readonly names?: readonly string[];
  /** It reads the body by itself, whatever that is; `sent` holds nothing. */
  readonly readsBody?: boolean;
  /** The fields of the answer, a Response for anything but JSON, or a thrown `Refusal`. */
  readonly answer: (call: Call) => object | Promise<object>;
}

/**
 * The requests of one domain: "PUT clients/<id>" to its route. Paths lie below "/api/"; one that begins with "/" is
 * taken as it is.
 */
export type Routes = Readonly<Record<string, Route>>;

/** Ends a request with an answer that is no success. */
export class Refusal extends Error {
  readonly status: number;
  readonly fields: Readonly<Record<string, unknown>>;
  constructor(status: number, message: string, fields: Readonly<Record<string, unknown>> = {}) {
    super(message);
    this.status = status;
    this.fields = fields;
  }
}

/** Takes what a lookup found, or refuses the request. */
export function found<T>(record: T | undefined, what: string): T {
  if (record === undefined) throw new Refusal(404, `${what} not found.`);
  return record;
}

/** Refuses a form, naming what is wrong with each field. */
export function invalid(errors: Readonly<Record<string, readonly string[]>>): Refusal {
  return new Refusal(422, Object.values(errors)[0]?.[0] ?? 'The given data was invalid.', { errors });
}
