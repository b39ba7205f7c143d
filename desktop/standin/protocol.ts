import type { Runtime } from '../host/platform.ts';

type AnswerRequest = Parameters<Runtime['protocol']['handle']>[1];

let answerRequest: AnswerRequest = () => new Response('Not found', { status: 404 });

/** There is one scheme, whose pages Chromium treats as secure ones by their address. */
export const protocol: Runtime['protocol'] = {
  registerSchemesAsPrivileged() {},
  handle: (_scheme, answer) => void (answerRequest = answer),
};

/** What the program answers a request of its pages. */
export async function answerOwnFile(url: string) {
  const response = await answerRequest(new Request(url));
  return {
    responseCode: response.status,
    responseHeaders: [...response.headers].map(([name, value]) => ({ name, value })),
    body: Buffer.from(await response.arrayBuffer()).toString('base64'),
  };
}
