import type { Records } from './records.ts';

export interface LoggedRequest {
  /** "PUT clients/<id>", as the tables name it; the plain path when no table knows it. */
  readonly request: string;
  readonly method: string;
  /** Path and query as received. */
  readonly url: string;
  sent: Readonly<Record<string, unknown>>;
  userId: number | undefined;
  /** 0 until it is answered. */
  status: number;
}

/** Enough for any test; a server that runs all day must not keep every body that it ever got. */
const KEPT_REQUESTS = 1000;

interface Trouble {
  times: number;
  /** The request is carried out, but its answer never arrives. */
  readonly losesAnswer?: boolean;
  readonly delay: number;
  readonly answer?: () => Response | Promise<Response>;
}

/** What tests use to see what the server received and to make it misbehave. */
export class Steering {
  readonly requests: LoggedRequest[] = [];
  readonly #troubles = new Map<string, Trouble[]>();
  readonly #records: Records;

  constructor(records: Records) {
    this.#records = records;
  }

  /** As if an hour had passed for everybody who is signed in: their next request is refused until they refresh. */
  expireAccessTokens(): void {
    this.#records.sessions = this.#records.sessions.map((session) => ({ ...session, expires_at: 0 }));
  }

  /** Notes a request that has just come in. */
  note(request: Pick<LoggedRequest, 'request' | 'method' | 'url'>): LoggedRequest {
    const logged = { ...request, sent: {}, userId: undefined, status: 0 };
    if (this.requests.push(logged) > KEPT_REQUESTS) this.requests.shift();
    return logged;
  }

  /** The requests received under that name. */
  received(request: string): LoggedRequest[] {
    return this.requests.filter((entry) => entry.request === request);
  }

  /** Answers the next requests of that name with a status and a JSON record, or with the text of a page. */
  fail(request: string, status: number, body: object | string = { message: 'Failed as asked.' }, times = 1): void {
    const text = typeof body === 'string' ? body : JSON.stringify(body);
    const type = typeof body === 'string' ? 'text/html' : 'application/json';
    this.#add(request, {
      times,
      delay: 0,
      answer: () => new Response(text, { status, headers: { 'content-type': type } }),
    });
  }

  /** Holds the next requests of that name back for so many milliseconds. */
  delay(request: string, milliseconds: number, times = 1): void {
    this.#add(request, { times, delay: milliseconds });
  }

  /** Carries the next requests of that name out and breaks the connection in place of an answer. */
  loseAnswer(request: string, times = 1): void {
    this.#add(request, { times, delay: 0, losesAnswer: true });
  }

  /** Nothing more goes wrong with requests of that name. */
  recover(request: string): void {
    this.#troubles.delete(request);
  }

  /** What was asked for the next request of that name, after its delay; used up by asking. */
  async trouble(request: string): Promise<Readonly<Trouble> | undefined> {
    const waiting = this.#troubles.get(request) ?? [];
    const trouble = waiting[0];
    if (!trouble) return undefined;
    if (--trouble.times === 0) waiting.shift();
    if (trouble.delay) await new Promise((done) => setTimeout(done, trouble.delay));
    return trouble;
  }

  #add(request: string, trouble: Trouble): void {
    this.#troubles.set(request, [...(this.#troubles.get(request) ?? []), trouble]);
  }
}
