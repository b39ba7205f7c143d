import { screen } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import type { ComponentProps } from 'react';
import { beforeEach, expect, test, vi } from 'vitest';
import { address, renderInApp } from '#testing/renderInApp.tsx';
import { sampleChangelogEntry } from '#testing/samples/changelog.ts';
import WhatsNewModal from './WhatsNewModal.tsx';

const entry = (day: number, features = [{ title: `News of day ${day}`, description: '' }]) =>
  sampleChangelogEntry({ id: day, date: `2026-03-${day}`, features });
const onClose = vi.fn();
const onDismiss = vi.fn();

function open(props: Partial<ComponentProps<typeof WhatsNewModal>>) {
  renderInApp(<WhatsNewModal isOpen onClose={onClose} {...props} />);
}

beforeEach(() => void vi.clearAllMocks());

test.each([
  [[30, 29, 28, 27, 26, 25, 24], 'View full history'],
  [[30, 29, 28, 27, 26], 'View all updates'],
])('of %j the five newest with news are shown', async (days, link) => {
  open({ onDismiss, entries: [entry(31, []), ...days.map((day) => entry(day))] });
  expect(screen.getAllByRole('heading', { level: 3 }).map((date) => date.textContent)).toEqual(
    days.slice(0, 5).map((day) => `2026-03-${day}`),
  );
  await userEvent.click(screen.getByRole('link', { name: link }));
  expect(onDismiss).toHaveBeenCalledExactlyOnceWith('2026.03.31');
  expect(onClose).toHaveBeenCalledOnce();
  expect(address()).toBe('/whats-new');
});

test('without news it says so when somebody asked, and stays away when nobody did', async () => {
  open({ onDismiss, entries: [] });
  expect(screen.queryByRole('dialog')).toBeNull();
  open({});
  expect(screen.getByRole('dialog').textContent).toContain('No updates yet. Check back soon!');
  await userEvent.click(screen.getByRole('button', { name: 'Got it' }));
  expect(onClose).toHaveBeenCalledOnce();
});
