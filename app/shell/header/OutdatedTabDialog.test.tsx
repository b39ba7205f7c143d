import { screen } from '@testing-library/react';
import { expect, test } from 'vitest';
import { startSession } from '#core/session/session.ts';
import { renderInApp } from '#testing/renderInApp.tsx';
import { MY_COMPANY_ID, sampleUserData } from '#testing/samples/person.ts';
import { OutdatedTabDialog } from './OutdatedTabDialog.tsx';

test('a change of company in another tab is told also when it came while this one was loading', async () => {
  startSession(sampleUserData({ companyUser: { company_id: MY_COMPANY_ID + 1 } }));
  renderInApp(<OutdatedTabDialog />, { state: { my_companies: [{ id: MY_COMPANY_ID, name: 'Northlight Studio' }] } });
  expect(await screen.findByText(/This tab still shows Northlight Studio/)).toBeTruthy();
});
