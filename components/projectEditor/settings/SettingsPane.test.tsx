/*
 * Renders the settings pane in a project whose state each test supplies, and checks what the
 * controls pass on and what they show. The first test compares the complete call lists of change
 * and setTags, so a surplus call fails it too. The others cover typing against a stored name, and
 * when the delete button is there and usable.
 */
import { screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { renderInProject } from '#testing/renderInProject.tsx';
import { tags } from '#testing/samples/agency.ts';
import { sampleClient } from '#testing/samples/client.ts';
import { MY_COMPANY_ID } from '#testing/samples/person.ts';
import { sampleProject } from '#testing/samples/project.ts';
import { sampleProjectTasks } from '#testing/samples/projectTasks.ts';
import { SettingsPane } from './SettingsPane.tsx';

test('an acronym is written in capitals, a client without a company can be chosen, a tag taken out', async () => {
  const [change, setTags] = [vi.fn(), vi.fn()];
  const clients = [sampleClient({ id: 'c9', client_company_id: null, name: 'Birch' })];
  const { user } = renderInProject(<SettingsPane />, { change, setTags, tags }, { clients });
  await user.click(screen.getByRole('textbox', { name: 'Acronym' }));
  // Pasting arrives as a single input, so one change with 'KES' is expected; typing letter by
  // letter would give three.
  await user.paste('kes');
  await user.click(screen.getByRole('combobox', { name: 'Client' }));
  await user.click(await screen.findByRole('option', { name: 'Birch' }));
  expect(change.mock.calls).toEqual([[{ acronym: 'KES' }], [{ client_id: 'c9', client_company_id: null }]]);
  await user.click(screen.getByRole('button', { name: /^Remove.*Copy/ }));
  expect(setTags.mock.calls).toEqual([[tags.filter(({ title }) => title !== 'Copy')]]);
});

test('a save that tidies up the name takes no space from whoever is typing it', async () => {
  // As change does nothing here, the stored name stays the same throughout. Whatever else the
  // field shows can only be the typed text.
  const saved = sampleProjectTasks(); // what the server says of the name, whatever is typed
  const { user } = renderInProject(<SettingsPane />, { saved, change: () => {} }, { clients: [sampleClient()] });
  const name = screen.getByRole<HTMLInputElement>('textbox', { name: 'Project name' });
  await user.clear(name);
  await user.type(name, 'Trail map ');
  expect(name.value).toBe('Trail map ');
  // Moves the focus out of the field, which ends the typing and brings the stored name back.
  await user.tab();
  expect(name.value).toBe(saved.project.name);
});

// The last column is undefined where no button is expected: the third project belongs to another
// company. In the second row the button is there but disabled by the running update.
test.each([
  [MY_COMPANY_ID, '', { disabled: false }],
  [MY_COMPANY_ID, 'updating', { disabled: true }],
  [MY_COMPANY_ID + 1, '', undefined],
] as const)('a project of company %i can be deleted while it is not "%s": %o', (owner_company_id, busy, expected) => {
  const saved = { ...sampleProjectTasks(), project: sampleProject({ owner_company_id }) };
  renderInProject(<SettingsPane />, { saved, busy }, { clients: [sampleClient()] });
  // The query returns null where getByRole would throw, so a missing button can be compared like
  // the other outcomes.
  const button = screen.queryByRole<HTMLButtonElement>('button', { name: 'Delete project' });
  expect(button ? { disabled: button.disabled } : undefined).toEqual(expected);
});
