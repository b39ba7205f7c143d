import { act, screen, waitFor } from '@testing-library/react';
import { useState } from 'react';
import { beforeEach, expect, test, vi } from 'vitest';
import { type Vault, VaultContext, type VaultResult } from '#core/vault/useVault.ts';
import { NO_VAULT } from '#core/vault/vaultOnDemand.ts';
import { renderInApp } from '#testing/renderInApp.tsx';
import { InitializeVaultModal } from './InitializeVaultModal.tsx';
import { UnlockVaultModal } from './UnlockVaultModal.tsx';

const initializeVault = vi.fn<Vault['initializeVault']>();
const unlockVault = vi.fn<Vault['unlockVault']>();
const trustDevice = vi.fn<Vault['trustDevice']>();
const checkVaultStatus = vi.fn<Vault['checkVaultStatus']>();
beforeEach(() => void vi.resetAllMocks());

const SUCCESS: VaultResult = { success: true };
const laptop = { id: 4, device_fingerprint: 'f', device_name: 'Laptop', is_trusted: false };

/** A page whose vault is opened and locked by its caller. */
function renderDialog(Modal: typeof UnlockVaultModal) {
  let setUnlocked: (isUnlocked: boolean) => void;
  function Page() {
    const [isOpen, setIsOpen] = useState(false);
    const [isUnlocked, set] = useState(false);
    setUnlocked = set;
    const members = { initializeVault, unlockVault, trustDevice, checkVaultStatus };
    return (
      <VaultContext value={{ ...NO_VAULT, ...members, isUnlocked, currentDevice: laptop }}>
        <button type="button" onClick={() => setIsOpen(true)}>
          Open
        </button>
        <Modal isOpen={isOpen} onClose={() => setIsOpen(false)} />
      </VaultContext>
    );
  }
  const { user } = renderInApp(<Page />);
  return {
    user,
    open: () => user.click(screen.getByText('Open')),
    setUnlocked: (isUnlocked: boolean) => act(() => setUnlocked(isUnlocked)),
  };
}

const field = (label: string) => screen.getByLabelText<HTMLInputElement>(label);
const press = (name: string) => screen.getByRole('button', { name });

test.each([
  ['', '', 'Please enter and confirm your vault password'],
  ['heron-47', '', 'Please enter and confirm your vault password'],
  ['heron-4', 'heron-7', 'Passwords do not match'],
  ['heron-4', 'heron-4', 'Password must be at least 8 characters long'],
])('the master password "%s", confirmed as "%s", is refused', async (password, confirmation, text) => {
  const { user, open } = renderDialog(InitializeVaultModal);
  await open();
  if (password) await user.type(field('Master Password'), password);
  if (confirmation) await user.type(field('Confirm Password'), confirmation);
  await user.keyboard('{Enter}');
  expect(document.getElementById(document.activeElement!.getAttribute('aria-describedby')!)?.textContent).toBe(text);
  expect(initializeVault).not.toHaveBeenCalled();
});

test('a new master password is kept in the form when it fails, and the status is checked once it is set', async () => {
  const { user, open } = renderDialog(InitializeVaultModal);
  await open();
  await user.type(field('Master Password'), 'heron-47');
  await user.type(field('Confirm Password'), 'heron-47');
  initializeVault.mockResolvedValueOnce({ success: false, error: 'The server does not answer.' });
  await user.click(press('Initialize Vault'));
  expect(screen.getByRole('alert').textContent).toBe('Failed to initialize vault. The server does not answer.');

  await user.clear(field('Confirm Password'));
  await user.keyboard('{Enter}');
  await user.type(field('Confirm Password'), 'heron-47');
  initializeVault.mockResolvedValue(SUCCESS);
  let endCheck = () => {};
  checkVaultStatus.mockReturnValue(new Promise((resolve) => (endCheck = resolve)));
  await user.click(press('Initialize Vault'));
  await screen.findByText('Vault initialized successfully');
  expect([field('Master Password').value, field('Confirm Password').value]).toEqual(['', '']);
  expect(screen.queryByText('Please enter and confirm your vault password')).toBeNull();
  await waitFor(() => expect(checkVaultStatus).toHaveBeenCalledOnce());
  endCheck();
  await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull());
});

test('a wrong password is told at its field, anything else as it is; closing forgets what was typed', async () => {
  const { user, open } = renderDialog(UnlockVaultModal);
  await open();
  await user.keyboard('{Enter}');
  screen.getByText('Please enter your vault password');
  unlockVault.mockResolvedValueOnce({ success: false, error: 'Invalid password' });
  await user.keyboard('heron{Enter}');
  expect(field('Vault Password').getAttribute('aria-invalid')).toBe('true');
  screen.getByText('Invalid vault password');
  unlockVault.mockResolvedValueOnce({ success: false, error: 'The server does not answer.' });
  await user.keyboard('heron-47{Enter}');
  expect(unlockVault).toHaveBeenLastCalledWith('heron-47', false);
  expect(screen.getByRole('alert').textContent).toBe('The server does not answer.');

  await user.click(screen.getByRole('dialog').parentElement!.parentElement!);
  await user.click(press('Show password'));
  await user.click(press('Cancel'));
  await open();
  expect([field('Vault Password').value, field('Vault Password').type]).toEqual(['', 'password']);
});

test('unlocking can trust the device; an unlocked vault ends the dialog for good', async () => {
  const { user, open, setUnlocked } = renderDialog(UnlockVaultModal);
  await open();
  await user.click(screen.getByLabelText('Trust this device'));
  await user.type(field('Vault Password'), 'heron-47');
  unlockVault.mockImplementation(async () => {
    setUnlocked(true);
    return SUCCESS;
  });
  await user.keyboard('{Enter}');
  await screen.findByText('Vault unlocked successfully');
  expect(unlockVault).toHaveBeenCalledWith('heron-47', true);
  expect(trustDevice).toHaveBeenCalledWith(navigator.userAgent);
  setUnlocked(false);
  expect(screen.queryByRole('dialog')).toBeNull();
});
