import { act, screen, waitFor, within } from '@testing-library/react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { Offering } from '#core/records/contract.ts';
import { createOffering, deleteOffering, listOfferings, updateOffering } from '#core/services/offerings.ts';
import { clearPersonalState } from '#core/session/personalState.ts';
import { renderInApp } from '#testing/renderInApp.tsx';
import { sampleUserData } from '#testing/samples/person.ts';
import OfferingsPage from './page.tsx';

vi.mock('#core/services/offerings.ts', () => ({
  createOffering: vi.fn(),
  deleteOffering: vi.fn(),
  listOfferings: vi.fn(),
  updateOffering: vi.fn(),
}));

/**
 * A retainer without a period, which the page shows as monthly, and with a rate that must not
 * appear.
 */
const carePlan: Offering = {
  id: 1,
  name: 'Care plan',
  short_code: 'CARE',
  description: null,
  type: 'retainer',
  rate: 130,
  amount: 1040,
  budgeted_hours: 8,
  budgeted_amount: null,
  period: null,
  status: 'active',
};
/**
 * Takes the short code and the amount of 1040 from the care plan, yet its row must say "No rate
 * set" because it is hourly.
 */
const layout: Offering = { ...carePlan, id: 2, name: 'Layout', type: 'hourly', rate: null, status: 'archived' };
const DOWN = { success: false } as const;

/** As the server has them. */
let offerings: readonly Offering[];
/**
 * Makes a new array and a new object instead of changing them, so the samples stay as they are for
 * the next test.
 */
const patch = (id: number, changes: Partial<Offering>) =>
  void (offerings = offerings.map((one) => (one.id === id ? { ...one, ...changes } : one)));

beforeEach(() => {
  offerings = [carePlan, layout];
  // Leaves archived offerings out unless they are asked for, so the page has to ask again to show
  // them.
  vi.mocked(listOfferings).mockImplementation(async ({ includeArchived } = {}) => ({
    success: true,
    offerings: offerings.filter(({ status }) => includeArchived || status === 'active'),
  }));
  vi.mocked(createOffering).mockImplementation(async (terms) => {
    const id = Math.max(...offerings.map((one) => one.id)) + 1; // which gives the id of the last one again
    // A new offering is active whatever it was before, so undoing the removal of an archived one
    // takes a second step.
    offerings = [...offerings, { ...carePlan, short_code: null, ...terms, id, status: 'active' }];
    return { success: true };
  });
  vi.mocked(updateOffering).mockImplementation(async (id, changes) => {
    patch(id, changes);
    return { success: true };
  });
  vi.mocked(deleteOffering).mockImplementation(async (gone) => {
    offerings = offerings.filter(({ id }) => id !== gone);
    return { success: true };
  });
});
afterEach(async () => {
  // Also drops the implementations, which `beforeEach` sets anew.
  vi.resetAllMocks();
  await act(async () => clearPersonalState());
});

function open() {
  const { user } = renderInApp(<OfferingsPage />);
  const press = async (name: string | RegExp) => user.click(await screen.findByRole('button', { name }));
  const fill = async (label: string, typed: string) => {
    await user.clear(screen.getByLabelText(label));
    await user.type(screen.getByLabelText(label), typed);
  };
  // Gives the text of each row with its parts run together: name, short code, type, price, unit.
  const rows = async (list: string) =>
    within(await screen.findByRole('list', { name: list }))
      .getAllByRole('listitem')
      .map((row) => row.textContent);
  return { user, press, fill, rows };
}

test('shows what is on offer, and the rest on demand; a removed one comes back as it was', async () => {
  const { press, rows } = open();
  expect(await rows('On offer')).toEqual(['Care planCARERetainer$1,040.00/monthly']);
  await press('Show things you no longer offer');
  expect(await rows('No longer offered')).toEqual(['LayoutCAREHourlyNo rate set']);
  await press('Remove offering: Layout');
  // The name must match in full, so this waits until the button has no count such as "(1)" behind
  // it, which means that no archived row is listed.
  await screen.findByRole('button', { name: 'Hide things you no longer offer' });
  await press('Undo');
  expect(await rows('No longer offered')).toEqual(['LayoutCAREHourlyNo rate set']);
  // Equal down to the id, as the mock gives out 2 again: the highest id left is 1. The undo must
  // not take the new one for an offering that was there before.
  expect(offerings[1]).toEqual(layout);

  await press('Archive offering: Care plan');
  expect(await screen.findByText('Nothing on offer right now.')).toBeDefined();
});

test('says that a load has failed, never that there is nothing', async () => {
  // Fails just the next call; the retry gets the usual answer.
  vi.mocked(listOfferings).mockResolvedValueOnce(DOWN);
  const { press, rows } = open();
  expect((await screen.findByRole('alert')).textContent).toMatch("Couldn't load the offerings.");
  expect(screen.queryByText('Nothing in the catalogue yet.')).toBeNull();
  await press('Try again');
  await rows('On offer');
  vi.mocked(listOfferings).mockResolvedValueOnce(DOWN);
  await press('Show things you no longer offer');
  expect((await screen.findByRole('alert')).textContent).toMatch("Couldn't load the things you no longer offer.");
  // The rows on offer come from the earlier request and must outlast the failure of the later one.
  expect(await rows('On offer')).toHaveLength(1);
});

test('adds an offering once, though the first answer is lost', async () => {
  const { press, fill, rows } = open();
  await rows('On offer');
  await press('Add offering');
  await press('Save');
  expect(screen.getByText('Give it a name so people can find it.')).toBeDefined();
  await fill('Name', 'Audit');
  await fill('Rate per hour', '1,087.50');
  const make = vi.mocked(createOffering).getMockImplementation()!;
  // The offering is stored, but the page hears of a failure, as when an answer gets lost on its
  // way.
  vi.mocked(createOffering).mockImplementationOnce(async (terms) => {
    await make(terms);
    return DOWN;
  });
  await press('Save');
  expect((await screen.findByRole('alert')).textContent).toMatch('The server does not answer.');
  await waitFor(async () => expect(await rows('On offer')).toHaveLength(2)); // for those who give up now
  await press('Save');
  expect(await screen.findByText('Offering added.')).toBeDefined();
  // Two rows and not three: the second save has not made another "Audit".
  expect(await rows('On offer')).toEqual([expect.any(String), 'AuditHourly$1,087.50/hr']);
});

test('lays an edit over what others have changed, and asks about the same field', async () => {
  const { press, fill, rows } = open();
  await press('Edit offering: Care plan');
  await fill('Amount', '1200');
  // Changed and put back, so the name doesn't count as edited and the "Care" of somebody else
  // stays.
  await fill('Name', 'Carer');
  await fill('Name', 'Care plan');
  // Comes after the dialog has opened, so its form still starts from the old name and amount.
  patch(1, { name: 'Care', amount: 1100 });
  await press('Save');
  expect(await screen.findByText(/^Somebody has changed this to “\$1,100\.00” meanwhile\./)).toBeDefined();
  expect(updateOffering).not.toHaveBeenCalled();
  // The person has now seen the 1,100, so the same 1200 goes through, and nothing else is sent
  // with it.
  await press('Save');
  expect(await screen.findByText('Offering updated.')).toBeDefined();
  expect(updateOffering).toHaveBeenCalledExactlyOnceWith(1, { amount: 1200 });
  expect(await rows('On offer')).toEqual(['CareCARERetainer$1,200.00/monthly']);
});

test('tells members that prices are for owners', () => {
  renderInApp(<OfferingsPage />, {
    state: { userData: sampleUserData({ role: 'user', companyUser: { user_role: 'user' } }) },
  });
  expect(screen.getByRole('main').textContent).toMatch(/visible to admins only/);
  // A member's page must not even ask for the prices.
  expect(listOfferings).not.toHaveBeenCalled();
});
