import { EventEmitter } from 'node:events';
import http, { type RequestOptions } from 'node:http';
import https from 'node:https';

/** What the package electron-updater asks of Electron besides. */
export const forUpdater = {
  autoUpdater: new EventEmitter(),
  session: { fromPartition: () => ({}) },
  net: {
    request({ protocol, host, hostname, port, path, method, headers }: RequestOptions) {
      const { request } = protocol === 'http:' ? http : https;
      return request({ protocol, host, hostname, port, path, method, headers });
    },
  },
};
