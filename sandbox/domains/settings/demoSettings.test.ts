import { expect, test } from 'vitest';
import { createDemo } from '../../createDemo.ts';

const records = createDemo(new Date('2026-03-14T09:30:00Z'));

test('settings, set-up cards, releases and logs show each of their states', () => {
  expect(records.mailConnections.map(({ status }) => status)).toEqual(['connected', 'error', 'unverified']);
  const cards = new Set(records.setupCards.map(({ status }) => status));
  expect(cards).toEqual(new Set(['pending', 'new', 'done', 'auto_done', 'skipped']));
  const [, allDay, late] = records.calendarEvents;
  expect([allDay!.start, allDay!.end]).toEqual(['2026-03-15', '2026-03-16']);
  expect([late!.start, late!.end]).toEqual(['2026-03-16T22:30:00', '2026-03-17T01:00:00']);

  const [seen, hidden, unseen, unverified] = records.changelog;
  expect(records.changelogSeen).toContainEqual({ user_id: 1, entry_id: seen!.id });
  expect(hidden).toMatchObject({ is_hidden: true });
  expect(unseen).toMatchObject({ is_hidden: false, verified_by_user_id: 3 });
  expect(unverified).toMatchObject({ verified_at: null, release_date: '2026-03-13' });

  expect(records.assistantLog.filter(({ ok }) => !ok)).toHaveLength(1);
  expect(records.inboundMails.map(({ status }) => status)).toEqual(['waiting', 'attached', 'rejected']);
  expect(records.notificationEvents).toHaveLength(30);
});
