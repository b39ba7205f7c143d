/*
 * Renders the line with a lead made from a few fields and checks what can be read, what is a link
 * and what a click changes or copies.
 */
import { screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import type { Lead } from '#core/records/lead.ts';
import { renderInApp } from '#testing/renderInApp.tsx';
import { sampleLead } from '#testing/samples/lead.ts';
import { sampleOpenLead } from '#testing/samples/openLead.ts';
import type { OpenLead } from '../useOpenLead.ts';
import { ContactLine } from './ContactLine.tsx';

/**
 * Timezone, phone and email start out as null, so a test shows just the parts whose fields it
 * passes. The address is marked as suppressed throughout, which is visible only when there is an
 * email.
 */
function show(fields: Partial<Lead>) {
  const change = vi.fn<OpenLead['change']>(async () => true);
  const lead = sampleLead({ timezone: null, phone: null, email: null, ...fields });
  const open = sampleOpenLead({ lead, isSuppressed: true, change });
  return { change, ...renderInApp(<ContactLine open={open} />) };
}

test.each<[string, string, string | null]>([
  ['https://saltmarsh.example/', 'saltmarsh.example', 'https://saltmarsh.example/'],
  ['saltmarsh.example/shop', 'saltmarsh.example/shop', 'https://saltmarsh.example/shop'],
  ['javascript:alert(1)', 'javascript:alert(1)', null],
  ['https://javascript:alert(1)', 'javascript:alert(1)', null],
  ['java\nscript:alert(1)', 'java script:alert(1)', null],
])('the website %j reads %j and leads to %j', (website, text, address) => {
  show({ website });
  const site = screen.getByText(text);
  // Without a link around the text the optional chain gives undefined, which is turned into null
  // to match the table.
  expect(site.closest('a')?.getAttribute('href') ?? null).toBe(address);
});

test('a number says what is known of it, and a wrong mark is taken off; a suppressed address is marked', async () => {
  const phone = { phone: '+47 22 33 44 55', phone_type: 'office', phone_confirmed_mobile: false } as const;
  const { change, user, container } = show({ ...phone, has_whatsapp: false, email: 'ida@wren.example' });
  // The text of neighbouring elements is joined without spaces, so the badges run into each other
  // here.
  expect(container.textContent).toContain(
    '+47 22 33 44 55OfficeLandlineNot on WhatsApp · undoida@wren.exampleNo emails',
  );
  await user.click(screen.getByRole('button', { name: 'Not on WhatsApp · undo' }));
  // Undoing the mark sends null, which means not known, and not true.
  expect(change.mock.lastCall).toEqual([{ has_whatsapp: null }]);
  await user.click(screen.getByRole('button', { name: '+47 22 33 44 55' }));
  await screen.findByText('Copied');
  expect(await navigator.clipboard.readText()).toBe('+47 22 33 44 55');
});
