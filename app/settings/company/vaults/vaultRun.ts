/*
 * Initializes the company's vaults one after another and keeps the progress in module state, apart
 * from any component. begin shows an empty run and hands `run` to inOwnTurn; initializeAll then
 * fetches the vaults, has `initialize` deal with those not yet open and shows a new snapshot after
 * each one. At the end `run` marks the snapshot as over, or removes it if it has no results. The
 * run remembers who was signed in when it started, and stops before the next vault if that has
 * changed.
 */
import { explained } from '#core/api/explained.ts';
import { isUnanswered } from '#core/api/isUnanswered.ts';
import { loadOnDemand } from '#core/lib/loadOnDemand.ts';
import type { ProjectVault } from '#core/records/vault.ts';
import { getProjectVaults, initializeVault } from '#core/services/vault.ts';
import { inOwnTurn } from '#core/session/inOwnTurn.ts';
import { registerPersonalState } from '#core/session/personalState.ts';
import { currentSender, isStillSignedIn } from '#core/session/session.ts';
import { SharedMap } from '#core/store/SharedMap.ts';
import { ownPublicKey } from '#core/vault/ownPublicKey.ts';
import type { Vault } from '#core/vault/useVault.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { toastError, toastSuccess } from '#ui/toasts/toasts.ts';
import { companyVaults } from './companyVaults.ts';

/**
 * The closing toasts count only success and failed; the other two are told in the results alone.
 */
export type Outcome = 'success' | 'failed' | 'needs_access' | 'already_initialized';

export interface VaultResult {
  readonly kind: Outcome;
  readonly message: string;
}

/** What has become of the company's vaults. It goes on while the person looks at something else. */
export interface VaultRun {
  readonly isOver: boolean;
  /** How many there are; none until they are known. */
  readonly total?: number;
  readonly results: readonly (VaultResult & Pick<ProjectVault, 'project_id' | 'project_name'>)[];
}

const runs = new SharedMap<VaultRun>();
const show = (run: VaultRun | undefined) => runs.set(['run', run]);
// The results name projects of the signed-in person, so they go when the personal state is
// cleared.
registerPersonalState(() => show(undefined));

export const vaultRun = {
  subscribe: runs.subscribe,
  now: () => runs.now().get('run'),
  /** Takes the results of the last one away. */
  forget: () => void (vaultRun.now()?.isOver && show(undefined)),
  /** There is one at a time, also in several windows. */
  begin(): void {
    if (vaultRun.now()?.isOver === false) return;
    // Shown before its turn comes, so that a second press already returns at the check above.
    show({ isOver: false, results: [] });
    void inOwnTurn('vaults of the company', run);
  },
};

const NO_KEY = "Please set up your vault password first. Go to any project's vault section to initialize.";

/** Ends without a word when the person signs out. */
async function run(): Promise<object> {
  // Taken before the first wait; later it would be whoever has signed in meanwhile.
  const sender = currentSender();
  const isHere = () => isStillSignedIn(sender);
  try {
    await initializeAll(isHere);
  } catch (error) {
    console.error('[Vault] The vaults of the company could not be initialized:', error);
    if (isHere()) toastError('Failed to perform bulk initialization');
  }
  const now = vaultRun.now();
  // Reached after an error too, so results gathered before it stay visible. Where initializeAll
  // returned early there are none, and the run vanishes, leaving just the toast.
  if (isHere() && now) show(now.results.length > 0 ? { ...now, isOver: true } : undefined);
  return {};
}

async function initializeAll(isHere: () => boolean): Promise<void> {
  if (!ownPublicKey()) return toastError(NO_KEY);
  const answer = await getProjectVaults();
  if (!answer.success) return toastFailure(explained({ ...answer, message: answer.error }), 'Failed to fetch vaults');
  const vaults = companyVaults(answer.data);
  // True for an empty list as well, so past this point at least one vault needs a key.
  if (vaults.every(({ has_access }) => has_access)) {
    return toastSuccess('You already have access to every company project vault.');
  }

  const { vaultCipher } = await loadOnDemand(() => import('#core/vault/vaultCipher.ts'));
  // The person may have changed during the two waits above, and the next step would seal for the
  // new one.
  if (!isHere()) return;
  const results: VaultRun['results'][number][] = [];
  for (const vault of vaults) {
    const { project_id, project_name } = vault;
    const result = vault.has_access ? HAD_ACCESS : await initialize(vault, vaultCipher);
    // The vault just dealt with belongs to the run of whoever began it, so its result is not shown
    // to the next person.
    if (!isHere()) return;
    results.push({ ...result, project_id, project_name });
    // Copies the array, as the next round pushes to it and a snapshot already shown must not
    // change.
    show({ isOver: false, total: vaults.length, results: [...results] });
  }
  const count = (kind: Outcome) => results.filter((result) => result.kind === kind).length;
  const named = (number: number) => `${number} vault${number > 1 ? 's' : ''}`;
  if (count('success') > 0) toastSuccess(`Successfully initialized ${named(count('success'))}`);
  if (count('failed') > 0) toastError(`Failed to initialize ${named(count('failed'))}`);
}

const HAD_ACCESS: VaultResult = { kind: 'already_initialized', message: 'You already have access' };
const DONE: VaultResult = { kind: 'success', message: 'Successfully initialized' };

type Cipher = Pick<Vault, 'generateVaultKey' | 'wrapVaultKeyFor'>;

/** Gives a vault a new key, which only the signed-in person can open. Nobody else can sign in before it is sent. */
async function initialize({ id }: ProjectVault, { generateVaultKey, wrapVaultKeyFor }: Cipher): Promise<VaultResult> {
  try {
    // Asked anew for each vault, since the key may have gone after the check at the start.
    const publicKey = ownPublicKey();
    if (!publicKey) return { kind: 'failed', message: NO_KEY };
    const answer = await initializeVault(id, wrapVaultKeyFor(generateVaultKey(), publicKey));
    // Without an answer the vault may have been initialized all the same, so a fresh list decides:
    // access there counts as done, anything else goes on to the failures below.
    if (answer.success || (isUnanswered(answer) && (await hasAccess(id)))) return DONE;
    const reason = answer.error || answer.message || answer.data?.error;
    const { message = 'Failed to initialize' } = explained({ ...answer, message: reason });
    // Comes before the look at the text, so a 403 is a failure whatever its message says. Number
    // lets a status of "403" match too.
    if (Number(answer.status) === 403) {
      return { kind: 'failed', message: 'You need to be added to this project first' };
    }
    // Depends on the wording of the error: "This vault was already initialized." matches, while a
    // text with neither phrase ends as failed.
    if (/already initialized|Request access/.test(message)) {
      return { kind: 'needs_access', message: 'Another team member has access - request them to share' };
    }
    return { kind: 'failed', message };
  } catch (error) {
    // An error becomes the result of this one vault, so the loop goes on with the others.
    return { kind: 'failed', message: (error instanceof Error && error.message) || 'Error during initialization' };
  }
}

/** The answer alone may have been lost. */
async function hasAccess(id: ProjectVault['id']): Promise<boolean> {
  // If the list fails as well, this gives false, and the vault is told as failed.
  const answer = await getProjectVaults();
  return answer.success && answer.data.some((vault) => vault.id === id && vault.has_access);
}
