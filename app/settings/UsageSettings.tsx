export default function UsageSettings() {
  return null;
}
