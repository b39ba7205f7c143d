/** The repositories of projects on this machine, and what becomes of changed files when a timer stops. */
export default function GitIntegrationSettings() {
  return null;
}
