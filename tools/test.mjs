// Checks everything: types, lint, format, unit tests, the builds, and the ways through the product in a real browser.
import { giveUp, installPackages, needChromium, run } from './prepare.mjs';

const started = Date.now();
installPackages();
const CHROMIUM = needChromium();

/** Runs checks side by side; prints what failed, and ends there. */
async function check(checks) {
  const results = await Promise.all(
    Object.entries(checks).map(async ([name, [program, ...args]]) => {
      const result = await run(program, args);
      console.log(`${result.ok ? '✓' : '✗'} ${name}`);
      return { name, ...result };
    }),
  );
  const failed = results.filter(({ ok }) => !ok);
  for (const { name, output } of failed) console.error(`\n── ${name} ──\n${output.trim()}`);
  if (failed.length > 0) giveUp(`Failed: ${failed.map(({ name }) => name).join(', ')}.`);
}

await check({
  types: ['tsc'],
  lint: ['oxlint', '--deny-warnings'],
  'format (mend it with "npm run format")': ['oxfmt', '--check'],
  'build of the web client': ['vite', 'build'],
  'build of the web client with its gallery': ['vite', 'build', '--mode', 'gallery'],
  'build of the local server': ['vite', 'build', '--mode', 'sandbox'],
});
for (const project of [['unit', 'server'], ['browser']]) {
  const { ok } = await run('vitest', ['run', ...project.flatMap((name) => ['--project', name])], {
    quiet: false,
    env: { CHROMIUM },
  });
  if (!ok) giveUp(`Failed: ${project.join(' and ')} tests.`);
}
console.log(`\nAll checks passed in ${Math.round((Date.now() - started) / 1000)} s.`);
