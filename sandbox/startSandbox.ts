import { existsSync } from 'node:fs';
import { readFile } from 'node:fs/promises';
import type { Server } from 'node:http';
import type { AddressInfo } from 'node:net';
import { extname, join } from 'node:path';
import { createAdaptorServer } from '@hono/node-server';
import { Hono, type Context } from 'hono';
import { cors } from 'hono/cors';
import { bundleFile } from '#core/lib/bundleFile.ts';
import { type Audience, type Call, Refusal, type Route } from './call.ts';
import { type Clock, machineClock, serverTime } from './clock.ts';
import { type CompanyUserRow, OPERATORS } from './demo/people.ts';
import { later } from './later.ts';
import { mailPage } from './mailPage.ts';
import { readRequest } from './readRequest.ts';
import { type Realtime, startRealtime } from './realtime.ts';
import type { Records } from './records.ts';
import { routes } from './routes.ts';
import { openSnapshot } from './snapshot.ts';
import { type LoggedRequest, Steering } from './steering.ts';

export interface SandboxOptions {
  /** 0 takes a free one. */
  readonly port?: number;
  readonly clock?: Clock;
  /** File that keeps the records over a restart; without it they end with the server. */
  readonly snapshot?: string;
  /** Folder of the built web client, which the server answers with as well. */
  readonly bundle?: string;
}

export interface Sandbox extends Realtime {
  readonly url: string;
  readonly records: Records;
  readonly steering: Steering;
}

/** Starts the local workspace server. It listens on this machine alone. */
export async function startSandbox({
  port = 0,
  clock = machineClock,
  snapshot,
  bundle,
}: SandboxOptions = {}): Promise<Sandbox> {
  const { records, save } = openSnapshot(snapshot, clock.now());
  const steering = new Steering(records);
  const app = new Hono();
  const http = createAdaptorServer({ fetch: app.fetch }) as Server;
  const realtime = startRealtime(http);

  async function answer(context: Context, name: string, route: Route): Promise<Response> {
    const request = context.req;
    const { method } = request;
    const url = new URL(request.url);
    const logged: LoggedRequest = {
      request: name,
      method,
      url: url.pathname + url.search,
      sent: {},
      userId: undefined,
      status: 0,
    };
    steering.requests.push(logged);
    let response: Response;
    try {
      const { sent, files } = await readRequest(request);
      const token = request.header('authorization')?.replace(/^Bearer /, '') || undefined;
      const me = signedIn(records, token, clock);
      Object.assign(logged, { sent, userId: me?.user_id });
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

  app.use(
    cors({
      origin: (origin) => origin,
      allowHeaders: ['Authorization', 'Content-Type', 'InstanceID', 'X-Requested-With', 'X-API-Key'],
    }),
  );
  const notYet = Object.fromEntries(
    later.map((name) => [name, { for: 'everyone', answer: () => refuseForNow(name) } satisfies Route]),
  );
  for (const [name, route] of inOrder({ ...notYet, ...routes }))
    on(app, name, (context) => answer(context, name, route));
  app.get('/mails', (context) => context.html(mailPage(records.mails)));
  app.all('/api/*', (context) => {
    const unknown = `${context.req.method} ${context.req.path.slice('/api/'.length)}`;
    return answer(context, unknown, { for: 'everyone', answer: () => unknownRequest(unknown) });
  });
  app.get('*', (context) => clientFile(bundle, context.req.path));

  await new Promise<void>((listening, failed) => http.once('error', failed).listen(port, '127.0.0.1', listening));
  return { ...realtime, url: `http://127.0.0.1:${(http.address() as AddressInfo).port}`, records, steering };
}

/** Literal segments win over placeholders: "crm/leads/removed" before "crm/leads/<id>". */
function inOrder<T>(table: Readonly<Record<string, T>>): [string, T][] {
  const rank = (name: string) =>
    name
      .split('/')
      .map((segment) => (segment.startsWith('<') ? '1' : '0'))
      .join('');
  return Object.entries(table).sort(([a], [b]) => (rank(a) < rank(b) ? -1 : rank(a) > rank(b) ? 1 : 0));
}

function on(app: Hono, name: string, answer: (context: Context) => Promise<Response>): void {
  const [method = '', path = ''] = name.split(' ');
  const pattern = (path.startsWith('/') ? path : `/api/${path}`).replace(/<(\w+)>/g, ':$1');
  app.on(method, pattern, answer);
}

function signedIn(records: Records, token: string | undefined, clock: Clock): CompanyUserRow | undefined {
  const session =
    token && records.sessions.find((row) => row.access_token === token && row.expires_at > clock.now().getTime());
  const user = session && records.users.find((row) => row.id === session.user_id);
  return user
    ? records.companyUsers.find((row) => row.user_id === user.id && row.company_id === user.current_company_id)
    : undefined;
}

const ROLES: Record<Exclude<Audience, 'everyone' | 'operators'>, readonly string[]> = {
  'signed-in': ['admin', 'user', 'guest_user'],
  staff: ['admin', 'user'],
  owners: ['admin'],
};

function admit(audience: Audience, me: CompanyUserRow | undefined): void {
  if (audience === 'everyone') return;
  if (!me || me.status !== 'active') throw new Refusal(401, 'Unauthenticated.');
  const may = audience === 'operators' ? OPERATORS.includes(me.user_id) : ROLES[audience].includes(me.user_role);
  if (!may) throw new Refusal(403, 'Access denied.');
}

function refuseMissing(needs: readonly string[], sent: Readonly<Record<string, unknown>>): void {
  const missing = needs.filter((field) => sent[field] === undefined || sent[field] === null || sent[field] === '');
  if (missing.length === 0) return;
  const errors = Object.fromEntries(
    missing.map((field) => [field, [`The ${field.replaceAll('_', ' ')} field is required.`]]),
  );
  throw new Refusal(422, Object.values(errors)[0]![0]!, { errors });
}

function refusalOf(error: unknown, name: string): Response {
  if (error instanceof Refusal)
    return Response.json({ success: false, message: error.message, ...error.fields }, { status: error.status });
  if (error instanceof SyntaxError)
    return Response.json({ success: false, message: 'The body cannot be read.' }, { status: 400 });
  console.error(`[Sandbox] ${name}:`, error);
  return Response.json({ success: false, message: 'Server Error' }, { status: 500 });
}

function refuseForNow(name: string): never {
  throw new Refusal(501, `The local server does not answer "${name}" yet.`);
}

function unknownRequest(name: string): never {
  throw new Refusal(404, `There is no request "${name}".`);
}

const TYPES: Record<string, string> = {
  '.css': 'text/css',
  '.html': 'text/html; charset=utf-8',
  '.ico': 'image/x-icon',
  '.js': 'text/javascript',
  '.png': 'image/png',
  '.svg': 'image/svg+xml',
  '.woff2': 'font/woff2',
};

async function clientFile(folder: string | undefined, path: string): Promise<Response> {
  const file = folder && bundleFile(path, (name) => extname(name) !== '' && existsSync(join(folder, name)));
  if (!folder || !file) return new Response('Not found', { status: 404 });
  const headers = {
    'content-type': TYPES[extname(file)] ?? 'application/octet-stream',
    'cache-control': file.startsWith('assets/') ? 'public, max-age=31536000, immutable' : 'no-cache',
    'content-security-policy': "frame-ancestors 'self'",
    'x-content-type-options': 'nosniff',
  };
  return new Response(await readFile(join(folder, file)), { headers });
}
