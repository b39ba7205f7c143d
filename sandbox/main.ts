import { startSandbox } from './startSandbox.ts';

const { PORT = '4321', SNAPSHOT = '.sandbox/demo.json', BUNDLE = 'dist/web' } = process.env;

try {
  const { url } = await startSandbox({ port: Number(PORT), snapshot: SNAPSHOT, bundle: BUNDLE });
  console.log(`
Tallowmere is ready: ${url}

  Sign in with  user1@demo.test  and the password  demo-Pass1
  Mails that it would send:  ${url}/mails
`);
} catch (error) {
  if ((error as NodeJS.ErrnoException).code !== 'EADDRINUSE') throw error;
  console.error(`Port ${PORT} is in use. Take another one: PORT=${Number(PORT) + 1} npm start`);
  process.exitCode = 1;
}
