import type { PendingInvite } from '#core/records/person.ts';

/** Somebody asked to join a company, as a member or as the guest of one of its clients. */
export interface InviteRow extends PendingInvite {
  readonly company_id: number;
  readonly token: string;
  readonly color: string | null;
  /** Set for the guest of a client. */
  readonly client_id: string | null;
  /** The projects they will be on; none for all of the client's. */
  readonly project_ids: readonly string[] | null;
  readonly invited_by: number;
  readonly created_at: string;
  /** The token of the request that mailed it last, where that isn't its own. */
  readonly mailed_by?: string;
}

/** A client offered to run its company itself. */
export interface ClaimInviteRow {
  readonly client_id: string;
  readonly token: string;
  readonly email: string;
  readonly invited_by: number;
  readonly expires_at: string;
}

export interface PasswordResetRow {
  readonly token: string;
  readonly user_id: number;
  readonly expires_at: string;
}

/** A command-line tool that waits for somebody to let it in. */
export interface CliLoginRow {
  readonly state: string;
  readonly device_label: string;
  readonly init_ip: string | null;
  readonly authorized_by_user_id: number | null;
  readonly expires_at: string;
}

export interface InvitationRecords {
  invites: InviteRow[];
  claimInvites: ClaimInviteRow[];
  passwordResets: PasswordResetRow[];
  cliLogins: CliLoginRow[];
}
