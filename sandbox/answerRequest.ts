import type { HonoRequest } from 'hono';
import { admit, whoAsks } from './admit.ts';
import { type Call, invalid, Refusal, type Route } from './call.ts';
import { type Clock, serverTime } from './clock.ts';
import { readRequest } from './readRequest.ts';
import type { Realtime } from './realtime.ts';
import type { Records } from './records.ts';
import type { Steering } from './steering.ts';

/** What a server holds while it runs. */
export interface Workspace {
  readonly records: Records;
  /** Keeps the records as they are now. */
  readonly save: () => void;
  readonly clock: Clock;
  readonly realtime: Realtime;
  readonly steering: Steering;
}

/** Answers a request by its route, unless a test wants it to fail. `name` is how the tables call it. */
export async function answerRequest(
  request: HonoRequest,
  name: string,
  route: Route,
  workspace: Workspace,
): Promise<Response> {
  const { records, save, clock, realtime, steering } = workspace;
  const { pathname, search } = new URL(request.url);
  const logged = steering.note({ request: name, method: request.method, url: pathname + search });
  let response: Response;
  try {
    const { sent, files } = await readRequest(request);
    const token = request.header('authorization')?.replace(/^Bearer /, '') || undefined;
    const me = whoAsks(records, token, clock);
    logged.sent = sent;
    logged.userId = me?.user_id;
    response = (await steering.trouble(name)) ?? (await run());

    async function run(): Promise<Response> {
      admit(route.for, me);
      refuseMissing(route.needs ?? [], sent);
      const call: Call = {
        records,
        me: me!,
        path: request.param(),
        sent,
        files,
        clock,
        token,
        tell: realtime.tell,
        tellTimer: realtime.tellTimer,
        mail: (mail) => void records.mails.push({ ...mail, sent_at: serverTime(clock.now()) }),
      };
      const fields = await route.answer(call);
      save(); // a few GETs change something too
      return fields instanceof Response
        ? fields
        : Response.json(Array.isArray(fields) ? fields : { success: true, ...fields });
    }
  } catch (error) {
    response = refusalOf(error, name);
  }
  logged.status = response.status;
  return response;
}

function refuseMissing(needs: readonly string[], sent: Readonly<Record<string, unknown>>): void {
  const missing = needs.filter((field) => sent[field] === undefined || sent[field] === null || sent[field] === '');
  if (missing.length === 0) return;
  const errors = Object.fromEntries(
    missing.map((field) => [field, [`The ${field.replaceAll('_', ' ')} field is required.`]]),
  );
  throw invalid(errors);
}

function refusalOf(error: unknown, name: string): Response {
  if (error instanceof Refusal) {
    return Response.json({ success: false, message: error.message, ...error.fields }, { status: error.status });
  }
  console.error(`[Sandbox] ${name}:`, error);
  return Response.json({ success: false, message: 'Server Error' }, { status: 500 });
}
