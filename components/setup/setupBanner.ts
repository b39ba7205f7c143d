/** Says in this tab's storage that the person has put the banner away that leads to the set-up. */
const DISMISSED = 'setupBannerDismissedAt';

export const isSetupBannerDismissed = () => sessionStorage.getItem(DISMISSED) === '1';
export const dismissSetupBanner = () => sessionStorage.setItem(DISMISSED, '1');
export const bringBackSetupBanner = () => sessionStorage.removeItem(DISMISSED);
