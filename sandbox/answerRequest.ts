/*
 * Takes a request through reading, sign-in, the route's checks and its handler, and turns whatever
 * is thrown on the way into a JSON answer. The request is noted before any work starts, and the
 * same log entry then receives what was sent, the user id and the status as each becomes known.
 * The handler relies on the checks that run before it. Records are saved after the handler has
 * returned, so a refusal skips the save.
 */
import { RESPONSE_ALREADY_SENT } from '@hono/node-server/utils/response';
import type { HonoRequest } from 'hono';
import { admit, whoAsks } from './admit.ts';
import { type Call, invalid, Refusal, type Route } from './call.ts';
import { type Clock, serverTime } from './clock.ts';
import { noteKeyUse } from './domains/settings/apiTokens.ts';
import type { FileStore } from './fileStore.ts';
import { readRequest } from './readRequest.ts';
import type { Realtime } from './realtime.ts';
import type { Records } from './records.ts';
import { refuseLongTexts } from './refuseLongTexts.ts';
import type { LoggedRequest, Steering } from './steering.ts';

/** What a server holds while it runs. */
export interface Workspace {
  readonly records: Records;
  /** Keeps the records as they are now. */
  readonly save: () => void;
  readonly store: FileStore;
  readonly clock: Clock;
  readonly realtime: Realtime;
  readonly steering: Steering;
}

/** Answers a request by its route and notes it. `name` is how the tables call it. */
export async function answerRequest(
  request: HonoRequest,
  name: string,
  route: Route,
  workspace: Workspace,
): Promise<Response> {
  const { pathname, search } = new URL(request.url);
  const logged = workspace.steering.note({ request: name, method: request.method, url: pathname + search });
  const response = await answer(request, route, logged, workspace).catch((error) => refusalOf(error, name));
  logged.status = response.status;
  return response;
}

async function answer(
  request: HonoRequest,
  route: Route,
  logged: LoggedRequest,
  { records, save, store, clock, realtime, steering }: Workspace,
): Promise<Response> {
  // A route with `readsBody` finds its body unread. It cannot list `needs`, since `sent` is empty
  // and each field would count as missing.
  const { sent, files } = route.readsBody ? { sent: {}, files: [] } : await readRequest(request);
  const token = request.header('authorization')?.replace(/^Bearer /, '') || undefined;
  logged.sent = sent;
  // Noted before the wait below, so that the log names the sender even when the steering answers
  // instead of the route.
  logged.userId = whoAsks(records, token, clock)?.user_id;
  const trouble = await steering.trouble(logged.request);
  if (trouble?.answer) return trouble.answer();
  const me = whoAsks(records, token, clock); // as they are now: another request may have changed them meanwhile

  // Must come first: it is what allows `me!` in the call for routes that are not for "everyone".
  admit(route.for, me);
  refuseMissing(route.needs ?? [], sent);
  refuseLongTexts(route.names ?? [], sent, me, records);
  const call: Call = {
    records,
    me: me!,
    path: request.param(),
    sent,
    files,
    store,
    clock,
    token,
    request,
    notify: realtime.notify,
    notifyOfTimer: realtime.notifyOfTimer,
    mail: (mail) => {
      const head = { to: oneLine(mail.to), subject: oneLine(mail.subject) };
      records.mails.push({ ...mail, ...head, sent_at: serverTime(clock.now()) });
    },
  };
  noteKeyUse(call);
  const fields = await route.answer(call);
  save(); // a few GETs change something too
  // The handler has run and its changes are saved by now; just the answer is withheld.
  if (trouble?.losesAnswer) return RESPONSE_ALREADY_SENT;
  if (fields instanceof Response) return fields;
  // A list goes out bare, since spreading it would turn its positions into field names.
  return Response.json(Array.isArray(fields) ? fields : { success: true, ...fields });
}

/** Another line in the head of a mail could name further recipients. */
const oneLine = (text: string) => text.replace(/[\p{Cc}\s]+/gu, ' ').trim();

function refuseMissing(needs: readonly string[], sent: Readonly<Record<string, unknown>>): void {
  // Blank text, null and undefined are missing; 0, false and an empty list are not.
  const isMissing = (value: unknown) => (typeof value === 'string' ? value.trim() === '' : (value ?? null) === null);
  const missing = needs.filter((field) => isMissing(sent[field]));
  if (missing.length === 0) return;
  const errors = Object.fromEntries(
    missing.map((field) => [field, [`The ${field.replaceAll('_', ' ')} field is required.`]]),
  );
  throw invalid(errors);
}

/**
 * Only a `Refusal` tells the client its reason. Other errors go to the console and become a plain
 * 500.
 */
function refusalOf(error: unknown, name: string): Response {
  if (error instanceof Refusal) {
    return Response.json({ success: false, message: error.message, ...error.fields }, { status: error.status });
  }
  console.error(`[Sandbox] ${name}:`, error);
  return Response.json({ success: false, message: 'Server Error' }, { status: 500 });
}
