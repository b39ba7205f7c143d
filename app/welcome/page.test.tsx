import { render, screen } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { MemoryRouter, Route, Routes } from 'react-router';
import { expect, test, vi } from 'vitest';
import { getAvatarColor } from '#core/lib/colors.ts';
import type { CompanyUser, UserData } from '#core/records/person.ts';
import { saveCompanyUserProfile } from '#core/services/members.ts';
import { createAppStore } from '#core/store/createAppStore.ts';
import { StoreProvider } from '#core/store/StoreProvider.tsx';
import WelcomePage from './page.tsx';

vi.mock('#core/services/members.ts', () => ({ saveCompanyUserProfile: vi.fn() }));

function open(search: string) {
  const store = createAppStore({ userData: { companyUser: { id: 7, name: 'nora' } } as UserData });
  render(
    <MemoryRouter initialEntries={[`/welcome${search}`]}>
      <StoreProvider store={store}>
        <Routes>
          <Route path="/welcome" element={<WelcomePage />} />
          <Route path="*" element="Elsewhere" />
        </Routes>
      </StoreProvider>
    </MemoryRouter>,
  );
  return store;
}

test.each([
  ['Nora Vance', { name: 'Nora Vance', color: getAvatarColor('Nora Vance') }],
  ['N', { name: 'N', color: '' }],
  ['  ', { color: '' }],
])('saves what was chosen for "%s", without the picture that was taken back', async (name, sent) => {
  const member = { id: 7, name: 'Nora V.', color: '#112233', image_url: '/files/nora.png' } as CompanyUser;
  vi.mocked(saveCompanyUserProfile).mockResolvedValue({ success: true, company_user: member });
  const store = open(`?${new URLSearchParams({ userId: '7', name })}`);
  await userEvent.upload(document.querySelector('input')!, new File(['.'], 'me.png', { type: 'image/png' }));
  await userEvent.click(screen.getByRole('button', { name: 'Remove' }));
  await userEvent.click(screen.getByRole('button', { name: 'Complete Setup' }));
  expect(saveCompanyUserProfile).toHaveBeenLastCalledWith(7, sent, undefined);
  expect(store.now().userData?.companyUser).toEqual(member);
  expect(screen.getByText('Elsewhere')).toBeTruthy();
});

test.each(['?userId=8&name=Nora', ''])('leads on whoever is not the new member: %j', (search) => {
  open(search);
  expect(screen.getByText('Elsewhere')).toBeTruthy();
});
