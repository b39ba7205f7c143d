import { screen } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { Route, Routes } from 'react-router';
import { expect, test, vi } from 'vitest';
import { getAvatarColor } from '#core/lib/colors.ts';
import { saveCompanyUserProfile } from '#core/services/members.ts';
import { renderInApp } from '#testing/renderInApp.tsx';
import { sampleCompanyUser, sampleUserData } from '#testing/samples/person.ts';
import WelcomePage from './page.tsx';

vi.mock('#core/services/members.ts', () => ({ saveCompanyUserProfile: vi.fn() }));

function open(search: string, name = 'Nora') {
  const userData = sampleUserData({ companyUser: { id: 7, name } });
  const pages = (
    <Routes>
      <Route path="/welcome" element={<WelcomePage />} />
      <Route path="*" element="Elsewhere" />
    </Routes>
  );
  return renderInApp(pages, { path: `/welcome${search}`, state: { userData } }).store;
}

test.each([
  ['Nora Vance', getAvatarColor('Nora Vance')],
  ['N', ''],
])('saves the colour of "%s", whatever the link calls them and without a picture taken back', async (name, color) => {
  const changed = { name: 'Nora V.', color: '#112233', image_url: '/files/nora.png' };
  const company_user = sampleCompanyUser({ id: 7, ...changed });
  vi.mocked(saveCompanyUserProfile).mockResolvedValue({ success: true, company_user });
  const store = open('?userId=7&name=Somebody+else', name);
  await userEvent.upload(document.querySelector('input')!, new File(['.'], 'me.png', { type: 'image/png' }));
  await userEvent.click(screen.getByRole('button', { name: 'Remove' }));
  await userEvent.click(screen.getByRole('button', { name: 'Complete Setup' }));
  expect(saveCompanyUserProfile).toHaveBeenLastCalledWith(7, { color }, undefined);
  expect(store.now().company_users).toMatchObject([changed]);
  await screen.findByText('Elsewhere');
});

test.each(['?userId=8&name=Nora', ''])('leads on whoever is not the new member: %j', (search) => {
  open(search);
  expect(screen.getByText('Elsewhere')).toBeTruthy();
});
