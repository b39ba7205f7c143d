import { useEffect, useEffectEvent, useState } from 'react';
import { useNavigate, useSearchParams } from 'react-router';
import { replaceQuery } from '#core/navigation/replaceQuery.ts';
import type { SetupCard } from '#core/records/setupCard.ts';
import { reopenSetupCard, skipSetupCard } from '#core/services/setupCards.ts';
import { loadSetupStatus } from '#core/session/loadSetupStatus.ts';
import { onProgressElsewhere } from '#core/session/session.ts';
import { useAppContext, useSelect } from '#core/store/useAppContext.ts';
import { DialogOnDemand } from '#ui/dialogs/DialogOnDemand.tsx';
import { useRefetchOnReturn } from '#ui/hooks/useRefetchOnReturn.ts';
import { Loaded } from '#ui/loading/Loaded.tsx';
import { SkeletonRows } from '#ui/loading/SkeletonRows.tsx';
import { useRequest } from '#ui/loading/useRequest.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { FeaturedTile } from './FeaturedTile.tsx';
import { SETUP_GROUPS, setupCard, type SetupDialogKey } from './setupCards.ts';
import { SetupCardTile } from './SetupCardTile.tsx';
import { setupColors } from './setupColors.ts';
import { setupDialogs } from './setupDialogs.ts';
import { SetupGreeting } from './SetupGreeting.tsx';
import { SetupGroup } from './SetupGroup.tsx';
import { type ShownCard, sortCards, withStep } from './sortCards.ts';

interface SetupChecklistProps {
  /** Called after every load that finds nothing left to do. */
  readonly onAllDone?: () => void;
  /** Greets the person above the cards. */
  readonly showHero?: boolean;
}

/** The steps of the set-up that are still open, by theme, and below them those that are done or skipped. */
export function SetupChecklist({ onAllDone, showHero = true }: SetupChecklistProps) {
  const store = useAppContext();
  const isDark = useSelect('dark', (dark) => dark);
  const navigate = useNavigate();
  const role = useSelect('userData', (session) => session?.role); // each has other cards
  const status = useRequest(`setup ${role}`, () => loadSetupStatus(store));
  const { data, change, reload } = status;
  /** The card whose dialog is open, or fades out. */
  const [opened, setOpened] = useState<{ readonly card: string; readonly dialog: SetupDialogKey }>();
  const [isDialogOpen, setIsDialogOpen] = useState(false);

  const reportAllDone = useEffectEvent(() => onAllDone?.());
  useEffect(() => {
    if (data?.pending_count === 0) reportAllDone();
  }, [data]);

  // Another window may have gone on, or another machine.
  const catchUp = useEffectEvent((left: number | undefined) => void (left !== data?.pending_count && reload()));
  useEffect(() => onProgressElsewhere(({ setup_pending_count }) => catchUp(setup_pending_count)), []);
  useRefetchOnReturn(() => void reload());

  function open(card: SetupCard['key'], dialog: SetupDialogKey) {
    setOpened({ card, dialog });
    setIsDialogOpen(true);
  }

  function activate(card: SetupCard['key']) {
    const action = setupCard(card)?.action;
    if (action?.kind === 'modal') open(card, action.modal);
    else if (action) void navigate(action.href);
  }

  // "?card=theme" leads straight to a card's dialog, if the person has the card.
  const [query] = useSearchParams();
  const asked = query.get('card');
  const [received, setReceived] = useState<string | null>(null);
  if (data && received !== asked) {
    setReceived(asked);
    const action = data.cards.some(({ key }) => key === asked) ? setupCard(asked!)?.action : undefined;
    if (action?.kind === 'modal') open(asked!, action.modal);
  }
  useEffect(() => {
    if (received !== null) replaceQuery((shown) => shown.delete('card'));
  }, [received]);

  /** Skips a card or opens it again. What the server says counts in the end. */
  async function take(step: 'skipped' | 'pending', key: SetupCard['key']) {
    const answer = await (step === 'skipped' ? skipSetupCard : reopenSetupCard)(key);
    if (answer.success) {
      change((now) => withStep(now, key, step));
      return reload();
    }
    const present = await loadSetupStatus(store);
    if (present.success) change(() => present);
    // The answer may have been lost, and no more than that.
    if (present.success && present.cards.some((card) => card.key === key && card.status === step)) return;
    toastFailure(answer, step === 'skipped' ? "Couldn't skip that step." : "Couldn't reopen that step.");
  }

  /** The dialog closes by itself: another one may be open by now. */
  function finishDialog() {
    // The video marks nothing by itself: whoever has seen it is through with it.
    void (opened?.card === 'watch-tour' ? take('skipped', opened.card) : reload());
  }

  const tile = ({ key, status: state, entry }: ShownCard) => (
    <SetupCardTile
      key={key}
      entry={entry}
      status={state}
      onActivate={() => activate(key)}
      onSkip={() => take('skipped', key)}
      onReopen={() => take('pending', key)}
    />
  );

  return (
    <section aria-label="Setup steps" tabIndex={-1} className="@container outline-none" style={setupColors(isDark)}>
      <Loaded
        request={status}
        className="mb-4"
        skeleton={<SkeletonRows count={6} height={84} className="gap-3 @min-[560px]:grid-cols-2" />}
      >
        {(answer) => {
          const cards = sortCards(answer);
          return (
            <>
              {showHero && <SetupGreeting cards={cards} />}
              <div>
                {cards.groups.map(({ key, cards: group }) => (
                  <SetupGroup key={key} group={SETUP_GROUPS[key]}>
                    {group
                      .filter(({ entry }) => entry.featured)
                      .map(({ key: card, entry }) => (
                        <FeaturedTile key={card} entry={entry} onActivate={() => activate(card)} />
                      ))}
                    {group.filter(({ entry }) => !entry.featured).map(tile)}
                  </SetupGroup>
                ))}
              </div>
              {cards.sorted.length > 0 && (
                <section aria-label="Already sorted" className="border-t border-line pt-5">
                  <h3 className="mb-2.5 font-semibold">Already sorted ({cards.sorted.length})</h3>
                  <ul className="grid grid-cols-1 gap-3 @min-[560px]:grid-cols-2 @min-[800px]:grid-cols-3">
                    {cards.sorted.map(tile)}
                  </ul>
                </section>
              )}
            </>
          );
        }}
      </Loaded>
      {opened && (
        <DialogOnDemand
          key={opened.dialog}
          load={setupDialogs[opened.dialog]}
          props={{ isOpen: isDialogOpen, onClose: () => setIsDialogOpen(false), onResolved: finishDialog }}
        />
      )}
    </section>
  );
}
