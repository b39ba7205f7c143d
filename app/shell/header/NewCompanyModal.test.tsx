import { act, screen } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { createCompany, getMyCompanies } from '#core/services/companies.ts';
import { clearPersonalState } from '#core/session/personalState.ts';
import { renderInApp } from '#testing/renderInApp.tsx';
import { sampleCompany } from '#testing/samples/company.ts';
import { toastSuccess } from '#ui/toasts/toasts.ts';
import NewCompanyModal from './NewCompanyModal.tsx';

vi.mock('#core/services/companies.ts', () => ({ createCompany: vi.fn(), getMyCompanies: vi.fn() }));
vi.mock('#ui/toasts/toasts.ts');

const companies = (...ids: readonly number[]) => ids.map((id) => sampleCompany({ id, name: `Company ${id}` }));
const listed = (...ids: readonly number[]) =>
  ({ success: true, companies: companies(...ids), current_company_id: 1 }) as const;
const button = (name: string) => screen.getByRole('button', { name });
const onClose = vi.fn();

function open() {
  return renderInApp(<NewCompanyModal isOpen onClose={onClose} />, { state: { my_companies: companies(1) } }).store;
}

beforeEach(() => void vi.clearAllMocks());
afterEach(() => act(async () => clearPersonalState())); // forgets what was typed into a dialog that stayed open

test('sends all fields as typed, once, and lists the companies anew; the form stays as it was', async () => {
  vi.mocked(createCompany).mockResolvedValue({ success: true });
  vi.mocked(getMyCompanies).mockResolvedValue(listed(7, 1, 3));
  const store = open();
  await userEvent.keyboard('  ');
  await userEvent.click(button('Create'));
  expect(screen.getByText('Company name is required.').id).toBe(
    screen.getByLabelText('Name').getAttribute('aria-describedby'),
  );
  expect(createCompany).not.toHaveBeenCalled();

  await userEvent.type(screen.getByLabelText('Name'), 'Lee & Co');
  await userEvent.type(screen.getByLabelText('Tax'), '7');
  await userEvent.click(button('Create'));
  const blank = { acronym: '', address1: '', address2: '', country: '', city: '', state: '', zip: '', phone: '' };
  expect(createCompany).toHaveBeenCalledExactlyOnceWith({ ...blank, name: '  Lee & Co', tax: '7' });
  expect(toastSuccess).toHaveBeenCalledWith('New company saved successfully');
  expect(store.now().my_companies.map(({ id }) => id)).toEqual([7, 1, 3]);

  await userEvent.click(button('Create')); // by mistake
  expect(createCompany).toHaveBeenCalledOnce();
  await userEvent.type(screen.getByLabelText('Name'), ' 2');
  await userEvent.click(button('Cancel'));
  await userEvent.click(button('Keep editing'));
  expect(onClose).not.toHaveBeenCalled();
  await userEvent.click(button('Create'));
  expect(createCompany).toHaveBeenCalledTimes(2);
  await userEvent.click(button('Cancel')); // all is saved
  expect(onClose).toHaveBeenCalledOnce();
});

test('a company whose answer was lost is founded once', async () => {
  vi.mocked(createCompany).mockResolvedValue({ success: false, message: 'The line was lost.' });
  vi.mocked(getMyCompanies).mockResolvedValue(listed(1, 2));
  open();
  await userEvent.type(screen.getByLabelText('Name'), 'Company 2');
  await userEvent.click(button('Create'));
  await screen.findByText('The line was lost.');
  await userEvent.click(button('Create'));
  expect(toastSuccess).toHaveBeenCalledWith('New company saved successfully');
  expect(createCompany).toHaveBeenCalledOnce();
});

test.each([
  ['a refusal is told', { success: false, message: 'This name is taken.' } as const, 'This name is taken.'],
  ['without a new list the old one stays', { success: true } as const, undefined],
])('%s', async (_, answer, fault) => {
  vi.mocked(createCompany).mockResolvedValue(answer);
  vi.mocked(getMyCompanies).mockResolvedValue({ success: false });
  const store = open();
  await userEvent.keyboard('Lee');
  await userEvent.click(button('Create'));
  expect(screen.queryByRole('alert')?.textContent).toBe(fault);
  expect(store.now().my_companies).toEqual(companies(1));
  expect(screen.getByLabelText<HTMLInputElement>('Name').value).toBe('Lee');
  await userEvent.click(button('Close'));
  expect(onClose).toHaveBeenCalledTimes(answer.success ? 1 : 0);
});
