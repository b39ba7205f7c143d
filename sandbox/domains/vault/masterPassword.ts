/*
 * Answers the requests with which a member of staff sets up a master password, fetches its keys
 * and manages devices. The routes find rows by the signed-in user_id, never by a sent one.
 * Initializing writes one row of sealed keys and one device that starts untrusted; the other
 * routes read or change these.
 */
import { found, type Routes } from '../../call.ts';
import { change, nextId } from '../../rows.ts';
import { isYes, line } from '../../sentFields.ts';
import { keyOf, readSealed } from './sealed.ts';
import { refuse } from './vaultAccess.ts';
import type { VaultDeviceRow } from './vaultRecords.ts';

const USER_KEYS = { public_key: keyOf(32), encrypted_private_key: keyOf(72), salt: keyOf(32) };

/** What belongs to a person's master password, which itself never comes here. */
export const masterPassword: Routes = {
  'GET vault/auth/status': {
    for: 'staff',
    answer: ({ records, me }) => ({
      initialized: records.vaultUsers.some((row) => row.user_id === me.user_id),
      devices: records.vaultDevices.filter((row) => row.user_id === me.user_id).map(deviceRecord),
    }),
  },

  // A second one is refused: nothing that was sealed for the first would open again.
  'POST vault/auth/initialize': {
    for: 'staff',
    needs: ['device_fingerprint'],
    answer({ records, me: { user_id }, sent }) {
      // Read before the check below, so unreadable keys are refused as such even for somebody who
      // already has a master password.
      const keys = readSealed(USER_KEYS, sent);
      if (records.vaultUsers.some((row) => row.user_id === user_id)) refuse(409, 'You already have a master password.');
      records.vaultUsers.push({ user_id, ...keys });
      const id = nextId(records.vaultDevices);
      records.vaultDevices.push({
        id,
        user_id,
        device_fingerprint: String(sent.device_fingerprint),
        device_name: line(sent.device_name) ?? '',
        is_trusted: false,
      });
      return { device_id: id };
    },
  },

  // Everybody gets their own, whatever address they send.
  'POST vault/auth/encrypted-key': {
    for: 'staff',
    answer({ records, me }) {
      const user = records.vaultUsers.find((row) => row.user_id === me.user_id);
      if (!user) return refuse(404, 'You have no master password yet.');
      const { public_key, encrypted_private_key, salt } = user;
      return { public_key, encrypted_private_key, salt };
    },
  },

  'PUT vault/devices/<id>/trust': {
    for: 'staff',
    answer({ records, me, path, sent }) {
      // Somebody else's device gets the same answer as an id that does not exist.
      const device = found(
        records.vaultDevices.find((row) => String(row.id) === path.id && row.user_id === me.user_id),
        'Device',
      );
      // Where line gives no name the old one stays, whereas is_trusted is written anew each time.
      const device_name = line(sent.device_name) ?? device.device_name;
      return {
        device: deviceRecord(change(records.vaultDevices, device, { device_name, is_trusted: isYes(sent.is_trusted) })),
      };
    },
  },
};

/**
 * Keeps user_id out of the answers; the stored row is not changed.
 */
const deviceRecord = ({ user_id: _user, ...device }: VaultDeviceRow) => device;
