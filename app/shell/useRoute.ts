import { useLocation } from 'react-router';
import { routeAt } from '../routeAt.ts';
import { type AppRoute } from '../routes.ts';

/** The page at the address, also for those who are led elsewhere. */
export const useRoute = (): AppRoute => routeAt(useLocation().pathname);
