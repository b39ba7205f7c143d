/*
 * Starts the sandbox from the command line: environment variables set its port, snapshot, bundle
 * and amounts of data, and the address and sign-in are printed once it runs.
 */
import { startSandbox } from './startSandbox.ts';

/**
 * A default applies only when the variable is not set. One that is set but empty stays empty, and
 * Number('') is 0.
 */
const { PORT = '4321', SNAPSHOT = '.sandbox/demo.json', BUNDLE = 'dist/web' } = process.env;
const { TIMERS = '0', CHATS = '0', MESSAGES = '0', TASKS = '0', PROJECTS = '0', FILES = '0' } = process.env;
const {
  CONTRACTS = '0',
  PAYMENTS = '0',
  CLIENTS = '0',
  INVOICES = '0',
  EXPENSES = '0',
  CHARGES = '0',
  LEADS = '0',
  CHANGES = '0',
  TICKETS = '0',
  MEMBERS = '0',
  COMPANIES = '0',
  EVENTS = '0',
} = process.env;

try {
  // Whoever tries it sits at this machine: reports count the days that the person's own clock shows.
  const { timeZone: zone } = Intl.DateTimeFormat().resolvedOptions();
  const sandbox = await startSandbox({
    port: Number(PORT),
    zone,
    snapshot: SNAPSHOT,
    timers: Number(TIMERS),
    chats: Number(CHATS),
    messages: Number(MESSAGES),
    tasks: Number(TASKS),
    projects: Number(PROJECTS),
    projectFiles: Number(FILES),
    contracts: Number(CONTRACTS),
    payments: Number(PAYMENTS),
    clients: Number(CLIENTS),
    invoices: Number(INVOICES),
    expenses: Number(EXPENSES),
    charges: Number(CHARGES),
    leads: Number(LEADS),
    changes: Number(CHANGES),
    tickets: Number(TICKETS),
    members: Number(MEMBERS),
    companies: Number(COMPANIES),
    events: Number(EVENTS),
    bundle: BUNDLE,
  });
  const url = sandbox.url.replace('127.0.0.1', 'localhost'); // as in the client's links: browsers sign in by address
  console.log(`
Tallowmere is ready: ${url}

  Sign in with  user1@demo.test  and the password  demo-Pass1
  Mails that it would send:  ${url}/mails
`);
} catch (error) {
  // Only a port already in use gets a friendly message; other errors are thrown on with their
  // stack. For port 4321 the hint names 4322.
  if ((error as NodeJS.ErrnoException).code !== 'EADDRINUSE') throw error;
  console.error(`Port ${PORT} is in use. Take another one: PORT=${Number(PORT) + 1} npm start`);
  // Setting the code instead of calling process.exit lets the message be written before the
  // process ends by itself.
  process.exitCode = 1;
}
