import { screen } from '@testing-library/react';
import { useState } from 'react';
import { expect, test, vi } from 'vitest';
import { renderInApp } from '#testing/renderInApp.tsx';
import { MaskedInput } from './MaskedInput.tsx';
import { ValueLine } from './ValueLine.tsx';

const SECRET = 'Cairn-Heron-47';

test('what is typed into a masked field shows while its eye is pressed, and never stands in the markup', async () => {
  function Form() {
    const [password, setPassword] = useState('Cairn');
    return (
      <>
        <MaskedInput aria-label="Password" value={password} onChange={(event) => setPassword(event.target.value)}>
          <button type="button" onClick={() => setPassword('generated')}>
            Generate
          </button>
        </MaskedInput>
        <output>{password.length}</output>
      </>
    );
  }
  const { user, container } = renderInApp(<Form />);
  const field = screen.getByLabelText<HTMLInputElement>('Password');
  await user.type(field, '-Heron-47');
  expect([field.value, screen.getByRole('status').textContent]).toEqual([SECRET, '14']);
  await user.click(screen.getByRole('button', { name: 'Show password' }));
  expect([field.type, document.activeElement]).toEqual(['text', field]);
  expect(container.innerHTML).not.toContain('Cairn');
  await user.click(screen.getByRole('button', { name: 'Hide password' }));
  expect(field.type).toBe('password');
  await user.click(screen.getByRole('button', { name: 'Generate' }));
  expect(field.value).toBe('generated');
});

test('a masked value is in the page only while it is revealed, and can be copied all the time', async () => {
  const { user, container } = renderInApp(
    <dl>
      <ValueLine label="Password" value={SECRET} dots={12} />
      <ValueLine label="URL" value="https://kestrel.example" />
    </dl>,
  );
  const press = (name: string) => user.click(screen.getByRole('button', { name }));
  expect(container.innerHTML).not.toContain(SECRET);
  screen.getByText('••••••••••••');
  await press('Copy password');
  await screen.findByText('Password copied');
  expect(await navigator.clipboard.readText()).toBe(SECRET);
  await press('Show password');
  screen.getByText(SECRET);
  await press('Hide password');
  expect(container.innerHTML).not.toContain(SECRET);

  vi.spyOn(navigator.clipboard, 'writeText').mockRejectedValueOnce(new Error('Refused'));
  await press('Copy URL');
  await screen.findByText("The browser didn't allow copying. Mark the text and copy it by hand.");
  expect(screen.queryByText('URL copied')).toBeNull();
});
