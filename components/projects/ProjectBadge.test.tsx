import { render, screen } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { expect, test, vi } from 'vitest';
import { DEFAULT_CLIENT_COLOR } from '#core/lib/colors.ts';
import { type BadgeProject, ProjectBadge } from './ProjectBadge.tsx';

const SHOP: BadgeProject = { name: 'Online Shop', acronym: 'SHO', client_name: 'Birch', client_color: '#1f7a5c' };

test.each([
  [SHOP, 'SHO', '#1f7a5c', 'white', 'Birch - Online Shop'],
  [{ name: 'Online Shop', acronym: '' }, 'OS', DEFAULT_CLIENT_COLOR, 'var(--tlm-ink-2)', 'Online Shop'],
  [{ ...SHOP, name: 'BIRCH' }, 'SHO', '#1f7a5c', 'white', 'Birch'],
  [{ name: '+++' }, '++', DEFAULT_CLIENT_COLOR, 'var(--tlm-ink-2)', '+++'],
])('the badge of %o', async (project, label, backgroundColor, color, title) => {
  render(<ProjectBadge project={project} />);
  const chip = screen.getByText(label);
  expect(chip.style).toMatchObject({ backgroundColor, color });
  await userEvent.hover(chip);
  expect(screen.getByRole('tooltip').textContent).toBe(title);
});

test('with something to do on a click it is a button, named in full', async () => {
  const onClick = vi.fn();
  const { rerender } = render(<ProjectBadge project={SHOP} onClick={onClick} />);
  await userEvent.click(screen.getByRole('button', { name: 'SHO, Birch - Online Shop' }));
  expect(onClick).toHaveBeenCalledOnce();
  rerender(<ProjectBadge project={undefined} onClick={onClick} />);
  expect(screen.queryByRole('button')).toBeNull();
});
