import type { VaultUserRow } from './vaultRecords.ts';

/** Made once with the master password "demo-Pass1", since deriving its key takes long. User 4 has no vault yet. */
export const DEMO_VAULT_USERS: readonly VaultUserRow[] = [
  {
    user_id: 1,
    public_key: '4LO/0bO0f1ykqW6zg18KGv/FzoUoWnvgdy/nTxEvL1Q=',
    encrypted_private_key:
      'ZaSNKTpNY8OyaaRrl/mqWQwgIwxtB1yxp8qhgNEWy9Rr3wI0nxv0epdJhEFh+3QC5OKnmXF80bEptYEAW+zwCYMfmV6NhN7i',
    salt: 'Kk8c0CbkfBbBzDJmY8sViJSjNvrZSrAX3tevhrp1GYg=',
  },
  {
    user_id: 2,
    public_key: 'jectCI+kgBjLACNh4qKneNQyBo1buiqvzMy3y2sxHF4=',
    encrypted_private_key:
      '6ijiHIO5KgeGXrEVshWAru9pJEvXYE7uYLCHXhzAz7G5XxqyTucUN759TNL24PKYn1saELQM1n/O0vL4fVvyq0xVfXOOJhyq',
    salt: 'bOJwZ+hwusovjizzkgl1cW7vnm86S1f2PVc6oBHqrMs=',
  },
  {
    user_id: 3,
    public_key: 'KA6UpHO5a6NGkn+96d/m51Yl1uBKBAdoinpul1ANbXQ=',
    encrypted_private_key:
      'u5AnHH8C9ONR0zp5Okj4uKTmfOLv/u+GeQodgicch+LEKevmZm6Rv45yOZAPOyGcp/wBeXvDiuv+F7YnH5Kg18VHGO252moh',
    salt: 'mCjBKY0kDNyITR9OswFKWoQ6BYAAQbPLiPjWfE+3WA4=',
  },
  {
    user_id: 9,
    public_key: 'Lf7ZEbjUPY9gv+BZoLZk6fHAJ4Kiqw7MJJUZVeaz4SI=',
    encrypted_private_key:
      '13wnDn7uYKYJrABss0JYvILn+SMQHOuqVAf+vjYMWi44icdFTkbD6a4iBHrsXX3umac/DFWrwV77JCg1r1iZZYDaJPcog+YG',
    salt: 'zUG3KMLcsc0I5ZJvkB+JF29MFAT6u++WoZtGi+xyR8Y=',
  },
];
