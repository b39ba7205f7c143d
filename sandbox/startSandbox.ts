import { createAdaptorServer, type HttpBindings } from '@hono/node-server';
import { Hono } from 'hono';
import { bodyLimit } from 'hono/body-limit';
import { cors } from 'hono/cors';
import type { Server } from 'node:http';
import type { AddressInfo } from 'node:net';
import { dirname, join } from 'node:path';
import { answerRequest } from './answerRequest.ts';
import { type Clock, machineClock } from './clock.ts';
import { daysFrom } from './daysFrom.ts';
import { addMembers } from './domains/accounts/addMembers.ts';
import { addCharges } from './domains/books/addCharges.ts';
import { addOldChats, addOldMessages, LONG_ROOM } from './domains/chat/demo/addOldChats.ts';
import { addChanges } from './domains/company/addChanges.ts';
import { addClients } from './domains/company/addClients.ts';
import { addCompanies } from './domains/company/addCompanies.ts';
import { addContracts } from './domains/contracts/addContracts.ts';
import { addOldInvoices } from './domains/invoices/addOldInvoices.ts';
import { addLeads } from './domains/leads/addLeads.ts';
import { addImportedExpenses } from './domains/money/addImportedExpenses.ts';
import { addEvents } from './domains/operator/addEvents.ts';
import { addOldPayments } from './domains/pay/addOldPayments.ts';
import { addFiles, addOpenProjects } from './domains/projects/addToProjects.ts';
import { addOwnTasks } from './domains/tasks/addOwnTasks.ts';
import { addTickets } from './domains/tasks/addTickets.ts';
import { addOldTimers } from './domains/time/addOldTimers.ts';
import { openFileStore } from './fileStore.ts';
import { isFromHere } from './isFromHere.ts';
import { mailPage } from './mailPage.ts';
import { type Realtime, startRealtime } from './realtime.ts';
import type { Records } from './records.ts';
import { refusing, requestTable } from './requestTable.ts';
import { openSnapshot } from './snapshot.ts';
import { clientFile, storedFile } from './staticFiles.ts';
import { Steering } from './steering.ts';

export interface SandboxOptions {
  /** 0 takes a free one. */
  readonly port?: number;
  readonly clock?: Clock;
  /** Of a new demo company and its people, such as "Asia/Tokyo"; without it UTC. */
  readonly zone?: string;
  /** File that keeps the records over a restart, with a folder of uploaded files beside it; without it both end with the server. */
  readonly snapshot?: string;
  /** At least so many timers, most of them from earlier years: for measuring what a company costs that has long been here. */
  readonly timers?: number;
  /** At least so many chats, of all kinds, and so many messages in one room. */
  readonly chats?: number;
  readonly messages?: number;
  /** At least so many open tasks of user 1. */
  readonly tasks?: number;
  /** At least so many open projects, and so many files in the first one. */
  readonly projects?: number;
  readonly projectFiles?: number;
  /** At least so many contracts, and so many payments to workers, each for a timer of its own. */
  readonly contracts?: number;
  readonly payments?: number;
  /** At least so many clients, each with a project, and so many invoices of the last five years. */
  readonly clients?: number;
  readonly invoices?: number;
  /** At least so many expenses, most of which QuickBooks brought and nobody has sorted. */
  readonly expenses?: number;
  /** At least so many charges in QuickBooks. */
  readonly charges?: number;
  /** At least so many leads. */
  readonly leads?: number;
  /** At least so many entries of the changelog, and so many support tickets of user 1. */
  readonly changes?: number;
  readonly tickets?: number;
  /** At least so many people in the agency, companies on the server, and entries in the log of notifications. */
  readonly members?: number;
  readonly companies?: number;
  readonly events?: number;
  /** Folder of the built web client, which the server answers with as well. */
  readonly bundle?: string;
}

export interface Sandbox extends Realtime {
  readonly url: string;
  readonly records: Records;
  readonly steering: Steering;
}

const LARGEST_BODY_MB = 64;
const TOO_LARGE = `That is too large. Up to ${LARGEST_BODY_MB} MB can be sent at once.`;

/** Starts the local workspace server. It listens on this machine alone. */
export async function startSandbox({
  port = 0,
  clock = machineClock,
  zone,
  snapshot: file,
  timers = 0,
  chats = 0,
  messages = 0,
  tasks = 0,
  projects = 0,
  projectFiles = 0,
  contracts = 0,
  payments = 0,
  clients = 0,
  invoices = 0,
  expenses = 0,
  charges = 0,
  leads = 0,
  changes = 0,
  tickets = 0,
  members = 0,
  companies = 0,
  events = 0,
  bundle,
}: SandboxOptions = {}): Promise<Sandbox> {
  const snapshot = openSnapshot(file, clock.now(), zone);
  const { records } = snapshot;
  addOldTimers(records, timers + payments);
  addOldPayments(records, payments);
  addContracts(records, contracts);
  addOldChats(records, chats);
  addOldMessages(records, LONG_ROOM, messages);
  addOwnTasks(records, tasks);
  addClients(records, clients);
  addOpenProjects(records, Math.max(projects, clients));
  addFiles(records, projectFiles);
  const days = daysFrom(clock.now(), zone);
  addOldInvoices(records, invoices, days);
  addImportedExpenses(records, expenses, days);
  addCharges(records, charges, days);
  addLeads(records, leads);
  addChanges(records, changes, days);
  addTickets(records, tickets);
  addMembers(records, members);
  addCompanies(records, companies, days);
  addEvents(records, events, days);
  const store = openFileStore(file && join(dirname(file), 'files'));
  const steering = new Steering(records);
  const app = new Hono<{ Bindings: HttpBindings }>();
  const http = createAdaptorServer({ fetch: app.fetch }) as Server;
  const realtime = startRealtime(http, records, clock);
  const workspace = { records, save: snapshot.save, store, clock, realtime, steering };

  app.use(async (context, next) => {
    if (isFromHere(context.req.header('host'), context.req.header('origin'))) return next();
    return context.text('This server answers its own machine alone.', 403);
  });
  app.use(
    cors({
      origin: (origin) => origin,
      allowHeaders: ['Authorization', 'Content-Type', 'InstanceID', 'X-Requested-With', 'X-API-Key'],
      exposeHeaders: ['Date'],
    }),
  );
  app.use(async (context, next) => {
    await next();
    context.header('Date', clock.now().toUTCString());
    // The next person at the machine could read what the browser keeps.
    if (!context.res.headers.has('cache-control')) context.header('Cache-Control', 'no-store');
    if (!context.res.headers.has('x-hono-already-sent')) return;
    const { outgoing } = context.env; // its answer is to be lost
    outgoing.write(' ', () => outgoing.destroy()); // before that, browsers would send the request once more by themselves
  });
  app.use(
    bodyLimit({
      maxSize: LARGEST_BODY_MB * 1024 * 1024,
      onError: (context) => context.json({ success: false, message: TOO_LARGE }, 413),
    }),
  );
  for (const { name, method, path, route } of requestTable()) {
    app.on(method, path, ({ req }) => answerRequest(req, name, route, workspace));
  }
  app.all('/api/*', ({ req }) => {
    const name = `${req.method} ${req.path.slice('/api/'.length)}`;
    return answerRequest(req, name, refusing(404, `There is no request "${name}".`), workspace);
  });
  app.get('/files/:path{.+}', ({ req }) => storedFile(store, req.param('path')));
  app.get('/mails', (context) => context.html(mailPage(records.mails)));
  app.get('*', ({ req }) => clientFile(bundle, req.path));

  await new Promise<void>((listening, failed) => http.once('error', failed).listen(port, '127.0.0.1', listening));
  return {
    ...realtime,
    url: `http://127.0.0.1:${(http.address() as AddressInfo).port}`,
    records,
    steering,
    async close() {
      snapshot.close();
      const closed = new Promise((done) => http.close(done));
      http.closeAllConnections(); // those that wait for an answer too
      await realtime.close();
      await closed;
    },
  };
}
