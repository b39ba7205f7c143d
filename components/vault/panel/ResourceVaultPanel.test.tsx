/*
 * Checks that the panel names what is missing and calls no vault service until nothing is. Each
 * case takes something away from OPEN, which lacks nothing. The second takes away the project as
 * well, and so shows that a locked vault is named before a missing project.
 */
import { screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import * as services from '#core/services/vault.ts';
import { type Vault, VaultContext } from '#core/vault/useVault.ts';
import { renderInApp } from '#testing/renderInApp.tsx';
import { sampleUserData } from '#testing/samples/person.ts';
import { ResourceVaultPanel } from './ResourceVaultPanel.tsx';

vi.mock('#core/services/vault.ts');

const OPEN = { role: 'user', isUnlocked: true, projectId: 'p1', vaultKey: 'key' } as const;

test.each([
  [{ ...OPEN, role: 'guest_user' }, /^Vault access is not available for guest users/],
  [{ ...OPEN, isUnlocked: false, projectId: undefined }, /^Unlock vault to view secure fields/],
  [{ ...OPEN, projectId: undefined }, /^No project context available$/],
  [{ ...OPEN, vaultKey: undefined }, /^Loading vault key\.\.\.$/],
] as const)('what is missing is said, and nothing is asked for: %o', ({ role, isUnlocked, ...props }, text) => {
  renderInApp(
    <VaultContext value={{ isUnlocked } as Vault}>
      <ResourceVaultPanel resource={{ id: 1 }} {...props} onRefused={() => {}} />
    </VaultContext>,
    { state: { userData: sampleUserData({ role }) } },
  );
  // Matches the text of the whole paragraph, because the title stands in an element of its own
  // within it.
  screen.getByText((_, element) => element?.tagName === 'P' && text.test(element.textContent));
  for (const request of Object.values(services)) if (vi.isMockFunction(request)) expect(request).not.toHaveBeenCalled();
});
