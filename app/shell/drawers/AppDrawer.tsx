import { useEffect, useEffectEvent, useLayoutEffect, useRef } from 'react';
import { useLocation, useNavigationType } from 'react-router';
import { useAppContext } from '#core/store/useAppContext.ts';
import { useOfferedFeatures } from '../useOfferedFeatures.ts';
import { MobileBottomNav } from './MobileBottomNav.tsx';
import { SidePanel } from './SidePanel.tsx';
import { useCoversPage } from './useCoversPage.ts';

/** The drawers at both sides of every page, which makes room for them (see drawers.css). `TabStrip` opens them, too. */
export function AppDrawer() {
  const { state, setItem } = useAppContext();
  const { chatDrawerWidth, chatDrawerOpen } = state;
  const features = useOfferedFeatures();
  // The company may have switched it off while it is open.
  const isOff = state.openDrawer === 'commitments' && !features.includes('commitments');
  const openDrawer = isOff ? undefined : state.openDrawer;
  const coversPage = useCoversPage();
  const left = chatDrawerOpen ? 'chats' : undefined;
  const closeLeft = () => setItem('chatDrawerOpen', false);
  const closeRight = () => setItem('openDrawer', undefined);
  useNewPage(() => {
    if (!coversPage) return;
    closeLeft();
    closeRight();
  });

  useLayoutEffect(() => {
    document.documentElement.style.setProperty('--chat-drawer-width', `${chatDrawerWidth}px`);
  }, [chatDrawerWidth]);
  useLayoutEffect(() => document.documentElement.style.setProperty('--side-tab-gutter', '0px'), []);

  const room = coversPage ? '' : `${left ? 'has-left' : ''} ${openDrawer ? 'has-right' : ''}`;
  return (
    <div className={`tlm-app-drawer no-print ${room}`}>
      <SidePanel side="left" drawer={left} coversPage={coversPage} onClose={closeLeft} />
      <SidePanel side="right" drawer={openDrawer} coversPage={coversPage} onClose={closeRight} />
      <MobileBottomNav />
    </div>
  );
}

/** Runs when the person went to another page, not when an address only led on. */
function useNewPage(onArrival: () => void): void {
  const { pathname } = useLocation();
  const navigation = useNavigationType();
  const former = useRef(pathname);
  const arrive = useEffectEvent(() => {
    if (former.current !== pathname && navigation !== 'REPLACE') onArrival();
    former.current = pathname;
  });
  useEffect(() => arrive(), [pathname]);
}
