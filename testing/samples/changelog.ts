import type { ChangelogEntry } from '#core/records/changelog.ts';

/** A release for all platforms, with one change. */
export function sampleChangelogEntry(fields: Partial<ChangelogEntry> = {}): ChangelogEntry {
  const { date = '2026-03-05' } = fields;
  const released = `${date} 09:00:00`;
  return {
    id: 1,
    version: date.replaceAll('-', '.'),
    date,
    features: [{ title: 'Faster search', description: '' }],
    is_preview: false,
    web_released_at: released,
    desktop_released_at: released,
    mobile_released_at: released,
    is_web_published: true,
    is_desktop_published: true,
    is_mobile_published: true,
    ...fields,
  };
}
