/*
 * Builds the request cases for login, registration, password reset and invitations. Most of these
 * functions send forms, so the sample texts hold spaces, "&", "+" and "/", which break a form or
 * query if they are not escaped.
 */
import * as signIn from '../signIn.ts';
import { form, json, query, sends } from './sends.ts';

/**
 * Shared by acceptInvite and acceptGuestInvite, which send the object with its keys unchanged.
 */
const invited = { token: 'inv/1', email: 'ann+new@demo.test', name: 'Ann Lee', password: 'Pass 1&' };

/**
 * The two passwords differ by one space ('Pass 1&' and 'Pass 1 &'), so swapping password and
 * confirmation shows up. Without a sixth argument registerUser leaves referred_by_code out. The
 * second argument of registerCompanyName appears neither in its path nor in its body.
 */
export const requests = sends(signIn, {
  loginUser: [[['ann@demo.test', 'Pass 1&'], 'POST login', form({ email: 'ann@demo.test', password: 'Pass 1&' })]],
  registerUser: [
    [
      ['Ann Lee', 'ann+new@demo.test', 'Lee & Co', 'Pass 1&', 'Pass 1 &', 'FRIEND5'],
      'POST register',
      form({
        name: 'Ann Lee',
        email: 'ann+new@demo.test',
        company: 'Lee & Co',
        password: 'Pass 1&',
        confirm_password: 'Pass 1 &',
        referred_by_code: 'FRIEND5',
      }),
    ],
    [
      ['Ann', 'ann@demo.test', 'Lee', 'a', 'b'],
      'POST register',
      form({ name: 'Ann', email: 'ann@demo.test', company: 'Lee', password: 'a', confirm_password: 'b' }),
    ],
  ],
  registerCompanyName: [[['Lee & Co', 'token'], 'POST register-company-name', json({ company_name: 'Lee & Co' })]],
  forgotPassword: [[['ann+new@demo.test'], 'POST forgot-password', form({ email: 'ann+new@demo.test' })]],
  resetPassword: [
    [
      [{ token: 'res/1', email: 'ann@demo.test', password: 'Pass 1&', password_confirmation: 'Pass 1 &' }],
      'POST reset-password',
      form({ token: 'res/1', email: 'ann@demo.test', password: 'Pass 1&', password_confirmation: 'Pass 1 &' }),
    ],
  ],
  impersonateByEmail: [[['ann@demo.test'], 'POST impersonate_by_email', form({ email: 'ann@demo.test' })]],
  getInviteData: [
    [['ann+new@demo.test', 'inv/1'], 'GET invite-data', query({ email: 'ann+new@demo.test', token: 'inv/1' })],
  ],
  acceptInvite: [[[invited], 'POST accept-invite', form(invited)]],
  getGuestInviteData: [
    [['ann+new@demo.test', 'inv/1'], 'GET guset-invite-token', query({ email: 'ann+new@demo.test', token: 'inv/1' })],
  ],
  acceptGuestInvite: [[[invited], 'POST accept-guest_invite', form(invited)]],
});
