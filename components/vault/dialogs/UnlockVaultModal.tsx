import { useEffect, useEffectEvent, useId, useState } from 'react';
import { useVault } from '#core/vault/useVault.ts';
import { INVALID_PASSWORD } from '#core/vault/VaultError.ts';
import { FormDialog } from '#ui/dialogs/FormDialog.tsx';
import { Checkbox } from '#ui/forms/Checkbox.tsx';
import { TextField } from '#ui/forms/TextField.tsx';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';
import { toastSuccess } from '#ui/toasts/toasts.ts';
import { VAULT_DIALOG } from './vaultDialog.ts';

interface UnlockVaultModalProps {
  readonly isOpen: boolean;
  readonly onClose: () => void;
}

/** Asks for the master password, and is over as soon as the vault is open, however that came. */
export function UnlockVaultModal({ isOpen, onClose }: UnlockVaultModalProps) {
  const { isUnlocked } = useVault();
  const close = useEffectEvent(onClose);
  useEffect(() => {
    if (isOpen && isUnlocked) close(); // or it would be back after the next lock
  }, [isOpen, isUnlocked]);
  return isOpen && !isUnlocked && <UnlockDialog onClose={onClose} />;
}

const TRUST_HINT = 'Vault will stay unlocked on this device for 7 days';

function UnlockDialog({ onClose }: Pick<UnlockVaultModalProps, 'onClose'>) {
  const { unlockVault, currentDevice, trustDevice } = useVault();
  const [password, setPassword] = useState('');
  const [isTrusting, setIsTrusting] = useState(false);
  const hintId = useId();

  async function unlock() {
    if (!password) return { errors: { password: 'Please enter your vault password' } };
    const result = await unlockVault(password, isTrusting);
    if (!result.success) {
      return result.error === INVALID_PASSWORD
        ? { errors: { password: 'Invalid vault password' } }
        : { message: result.error };
    }
    toastSuccess('Vault unlocked successfully');
    if (isTrusting && currentDevice && !currentDevice.is_trusted) await trustDevice(navigator.userAgent);
  }

  return (
    <FormDialog
      {...VAULT_DIALOG}
      title="Unlock Vault"
      onClose={onClose}
      save={unlock}
      saveLabel="Unlock Vault"
      failureText="Failed to unlock vault"
    >
      <p className="text-ink-2">Enter your vault password to access encrypted items</p>
      <TextField
        name="password"
        label="Vault Password"
        placeholder="Enter your vault password"
        value={password}
        onChange={setPassword}
        isMasked
        isFocused
      />
      <div>
        <HoverTooltip text={TRUST_HINT}>
          <label className="inline-flex items-center gap-2 pointer-coarse:min-h-10">
            <Checkbox
              checked={isTrusting}
              aria-describedby={hintId}
              onChange={(event) => setIsTrusting(event.target.checked)}
            />
            Trust this device
          </label>
        </HoverTooltip>
        <span id={hintId} hidden>
          {TRUST_HINT}
        </span>
        {currentDevice?.is_trusted && <p className="tlm-hint">This device is already trusted</p>}
      </div>
    </FormDialog>
  );
}
