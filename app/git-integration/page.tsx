/** The repositories of projects on this machine, in short. */
export default function GitIntegrationPage() {
  return null;
}
