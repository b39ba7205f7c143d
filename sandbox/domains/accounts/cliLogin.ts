import { createHash } from 'node:crypto';
import { type Call, Refusal, type Routes } from '../../call.ts';
import { serverTime } from '../../clock.ts';
import { newToken } from '../../passwords.ts';
import { change, nextId } from '../../rows.ts';
import type { CliLoginRow } from './invitationRecords.ts';

export const cliLogin: Routes = {
  'GET cli-login/details/<state>': {
    for: 'signed-in',
    answer(call) {
      const { state, device_label, init_ip } = waitingLogin(call);
      return { state, device_label, init_ip };
    },
  },

  'POST cli-login/authorize/<state>': {
    for: 'signed-in',
    answer(call) {
      const { records, me, clock } = call;
      const login = waitingLogin(call);
      change(records.cliLogins, login, { authorized_by_user_id: me.user_id });
      records.apiTokens.push({
        id: nextId(records.apiTokens),
        user_id: me.user_id,
        name: login.device_label,
        // The tool would be told the token itself; none asks this server, so nobody keeps it.
        token_hash: createHash('sha256').update(newToken()).digest('hex'),
        created_at: serverTime(clock.now()),
        last_used_at: null,
      });
      return {};
    },
  },
};

function waitingLogin({ records, path, clock }: Call): CliLoginRow {
  const now = serverTime(clock.now());
  const login = records.cliLogins.find(
    (row) => row.state === path.state && row.authorized_by_user_id === null && row.expires_at > now,
  );
  if (!login) throw new Refusal(404, 'Auth request not found or expired.');
  return login;
}
