/*
 * Tests link previews against a small site that runs within the test, so nothing outside is
 * needed. The site sends the same page for each path but calls it HTML only at '/', which makes
 * any other path a picture.
 */
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { expect, it } from 'vitest';
import { startSandbox } from '../../startSandbox.ts';

/**
 * Attributes come in both orders and both kinds of quotes. Without an og:description the plain one
 * has to do, and the og:title has to win over the `<title>`.
 */
const PAGE = `<html><head><title>Trails</title><link rel="icon" href="/pin.svg">
<meta content="Find &amp; walk" property="og:title"><meta name='description' content='640 trails'></head>`;

it('tells what a page says of itself, and refuses what is none', async () => {
  const server = await startSandbox();
  const site = createServer((request, response) => {
    response.setHeader('content-type', request.url === '/' ? 'text/html' : 'image/png').end(PAGE);
  });
  // Port 0 lets the system pick a free one, which is known only once the site listens.
  await new Promise<void>((listening) => site.listen(0, '127.0.0.1', listening));
  const home = `http://127.0.0.1:${(site.address() as AddressInfo).port}`;
  const preview = async (url: string) => {
    const response = await fetch(`${server.url}/tallowmere-api-socket-server/meta-scrape`, {
      method: 'POST',
      headers: { 'content-type': 'application/json' },
      body: JSON.stringify({ url }),
    });
    return [response.status, await response.json()] as const;
  };
  expect(await preview(home)).toMatchObject([
    200,
    { title: 'Find & walk', description: '640 trails', image: null, icon: `${home}/pin.svg` },
  ]);
  expect((await preview(`${home}/picture`))[0]).toBe(404);
  expect((await preview('file:///etc/hosts'))[0]).toBe(422);
  site.close();
  await server.close();
});
