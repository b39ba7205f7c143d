import { startSandbox } from '#sandbox/startSandbox.ts';

/** Milliseconds that the owner's summary takes the server, by server. */
const SUMMARY_TAKES = { quick: 0, slow: 100 };

/** Prints the address of each server, as JSON. Behind them stands a company that has tracked its time for years. */
const addresses: Record<string, string> = {};
for (const [name, milliseconds] of Object.entries(SUMMARY_TAKES)) {
  const { url, steering } = await startSandbox({ bundle: process.env.BUNDLE, timers: 10_000 });
  steering.delay('GET home/owner-summary', milliseconds, Infinity);
  addresses[name] = url;
}
console.log(JSON.stringify(addresses));
