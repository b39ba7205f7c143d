/*
 * Gives the field a value that its choices lack, then checks that this value is shown as its own
 * text and that a listed choice can still be picked.
 */
import { screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { LEAD_SOURCES } from '#core/crm/leadStages.ts';
import { renderInApp } from '#testing/renderInApp.tsx';
import { ChoiceField } from './ChoiceField.tsx';

test('a value that only the server knows stands there as it is, and another one can be chosen', async () => {
  const onChoose = vi.fn();
  const { user } = renderInApp(
    <ChoiceField<string> name="source" label="Source" value="partner" choices={LEAD_SOURCES} onChoose={onChoose} />,
  );
  const field = screen.getByLabelText<HTMLSelectElement>('Source');
  expect(field.selectedOptions[0]!.text).toBe('partner');
  await user.selectOptions(field, 'Referral');
  // The option is picked by its label, “Referral”, but the callback gets the value behind it, as
  // its one argument.
  expect(onChoose.mock.lastCall).toEqual(['referral']);
});
