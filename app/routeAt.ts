import { matchRoutes } from 'react-router';
import { type AppRoute, routes } from './routes.ts';

const table = [...routes];

/** The page that answers a path: "*" when no other does. */
export function routeAt(path: string): AppRoute {
  return matchRoutes(table, path)!.at(-1)!.route;
}
