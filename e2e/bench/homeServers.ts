import { startSandbox } from '#sandbox/startSandbox.ts';

/** By server: the milliseconds that the owner's summary takes it, and the open tasks that it has at least. */
const SERVERS = {
  quick: { summaryTakes: 0, tasks: 0 },
  slow: { summaryTakes: 100, tasks: 0 },
  manyTasks: { summaryTakes: 0, tasks: 5_000 },
};

/** Prints the address of each server, as JSON. Behind them stands a company that has tracked its time for years. */
const addresses: Record<string, string> = {};
for (const [name, { summaryTakes, tasks }] of Object.entries(SERVERS)) {
  const { url, steering } = await startSandbox({ bundle: process.env.BUNDLE, timers: 10_000, tasks });
  steering.delay('GET home/owner-summary', summaryTakes, Infinity);
  addresses[name] = url;
}
console.log(JSON.stringify(addresses));
