/*
 * Reads the request body that each kind of alert hands to a faked fetch, and compares its blocks
 * by position, so the order of the fields counts as well.
 */
import { expect, test, vi } from 'vitest';
import { sendApiErrorAlert, sendFrontendErrorAlert } from './alerts.ts';

const relay = vi.fn<typeof fetch>();
/**
 * Looks at the latest request alone, so it must be read before the next alert is sent.
 */
const sent = () => JSON.parse(String(relay.mock.lastCall![1]?.body));

test('alerts have the form that Slack shows, without secrets and cut to size', async () => {
  // A 404 is an answer and not a rejection, so this takes the branch for refused alerts.
  vi.stubGlobal('fetch', relay.mockResolvedValue(new Response('', { status: 404, statusText: 'Not Found' })));
  const debug = vi.spyOn(console, 'debug').mockImplementation(() => {});
  const timestamp = '2026-08-30T00:55:00.000Z';
  await sendApiErrorAlert({
    endpoint: 'claim/s3cret',
    method: 'POST',
    userId: 7,
    timestamp,
    response: { status: 500, statusText: 'Server Error', data: { token: 's3cret', message: 'x'.repeat(2000) } },
  });
  expect(relay.mock.lastCall![0]).toBe('/slack-api/slack-logger');
  expect(debug).toHaveBeenCalledWith('Failed to send API error to Slack:', 404, 'Not Found');
  const { text, blocks } = sent();
  expect(text).toBe('🔴 API Error Alert');
  expect(blocks[1].fields).toEqual([
    { type: 'mrkdwn', text: '*Endpoint:*\nPOST claim/[redacted]' },
    { type: 'mrkdwn', text: '*Status:*\n500 Server Error' },
    { type: 'mrkdwn', text: '*User ID:*\n7' },
    { type: 'mrkdwn', text: `*Timestamp:*\n${timestamp}` },
  ]);
  expect(blocks[2].text.text).toMatch(/^\*Response Data:\*\n```{\n {2}"status": 500,[^]*"token": "\[redacted]"/);
  // The 1000 characters are the text that is kept; title, fences and the mark for the cut come on
  // top.
  expect(blocks[2].text.text).toHaveLength('*Response Data:*\n``````\n... (truncated)'.length + 1000);

  // One character over the limit of 100 is enough to be cut and marked.
  await sendFrontendErrorAlert({ error: undefined, severity: 'warning', userAgent: 'u'.repeat(101) });
  expect(sent().blocks[0].text.text).toBe('🚨 Frontend Error - WARNING');
  expect(sent().blocks[1].fields[0].text).toBe('*Error:*\nError: Unknown error');
  expect(sent().blocks[1].fields[5].text).toBe(`*User Agent:*\n${'u'.repeat(100)}...`);
  expect(sent().blocks[2].text.text).toBe('*Stack Trace:*\n```No stack trace available```');
});
