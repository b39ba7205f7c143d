import { matchRoutes } from 'react-router';
import { type AppRoute, routes } from './routes.ts';

const table = [...routes];

/** The page that answers a path: "*" when no other does. */
export function routeAt(path: string): AppRoute {
  // Most paths stand in the table as they are, and the router's own matching is slow.
  return routes.find((route) => route.path === path) ?? matchRoutes(table, path)!.at(-1)!.route;
}
