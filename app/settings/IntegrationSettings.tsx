export default function IntegrationSettings() {
  return null;
}
