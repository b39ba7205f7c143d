import { expect, test } from 'vitest';
import { redactData, redactText } from './redact.ts';

const UUID = 'c0000007-0000-4000-8000-000000000000';
const JWT = 'eyJhbGciOiJIUzI1NiJ9.eyJzdWIiOiIxIn0.c2lnbmF0dXJl';

test.each([
  ['https://app.example/reset-password/s3cret?from=mail', 'https://app.example/reset-password/[redacted]?from=mail'],
  ['Refused (GET invoice_token/s3cret)', 'Refused (GET invoice_token/[redacted])'],
  ['No route matches "/clients/invoices/s3cret"', 'No route matches "/clients/invoices/[redacted]"'],
  [`POST cli-login/authorize/${UUID}`, 'POST cli-login/authorize/[redacted]'],
  ['/accept-invite?token=s3cret&email=ada%40b.c&lang=en', '/accept-invite?token=[redacted]&email=[redacted]&lang=en'],
  ['/login?redirect=%2Fcli-login%3Fstate%3Ds3cret', '/login?redirect=%2Fcli-login%3Fstate%3D%5Bredacted%5D'],
  [
    '/welcome?user[api_token]=s3cret&user%5Btoken%5D=s3cret',
    '/welcome?user[api_token]=[redacted]&user%5Btoken%5D=[redacted]',
  ],
  ['sent refresh_token=s3cret&scope=all', 'sent refresh_token=[redacted]&scope=all'],
  ['refused {"name":"Ada","password":"s3\\"cret","id":7}', 'refused {"name":"Ada","password":"[redacted]","id":7}'],
  ['{"data":"{\\"api_key\\":\\"s3cret\\",\\"id\\":7}"}', '{"data":"{\\"api_key\\":\\"[redacted]\\",\\"id\\":7}"}'],
  [
    'cut off: {"totp_secret":"s3cr\n    at read (a.js:1:2)',
    'cut off: {"totp_secret":"[redacted]"\n    at read (a.js:1:2)',
  ],
  ['header Bearer 12|s3cretS3cret, again', 'header Bearer [redacted], again'],
  [`Bad session ${JWT}: ended`, 'Bad session [redacted]: ended'],
])('%s', (text, expected) => {
  expect(redactText(text)).toBe(expected);
  expect(redactText(expected)).toBe(expected);
});

test.each([
  `https://app.example/projects/${UUID}?tab=list&email=ada%40b.c&page=2#top`,
  'POST job-board/listings/12/claim',
  'Your reset token expired. Missing bearer token.',
  'Unexpected token \'<\', "<!DOCTYPE "... is not valid JSON',
  'The password must have at least 8 characters',
  'Each child in a list should have a unique "key" prop.',
  '    at Form (http://localhost:5173/app/reset-password/page.tsx?t=1735:10:5)',
  '    at https://app.example/assets/page-B1x9Kd.js:2:14873',
])('stays: %s', (text) => {
  expect(redactText(text)).toBe(text);
});

test('a record loses the values of its secret fields, at any depth', () => {
  const answer = {
    message: 'Refused for /claim/s3cret',
    code: 'job_board_blocked',
    id: 7,
    has_password: true,
    errors: { password: ['The password is too short.'] },
    vault_logins: [{ label: 'Mail', encrypted_username: 's3cret', username_iv: 's3cret', totp: 123456 }],
  };
  expect(redactData(answer)).toEqual({
    ...answer,
    message: 'Refused for /claim/[redacted]',
    vault_logins: [{ label: 'Mail', encrypted_username: '[redacted]', username_iv: '[redacted]', totp: '[redacted]' }],
  });
  expect(redactData(undefined)).toBeUndefined();
});
