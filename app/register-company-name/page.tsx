export default function RegisterCompanyNamePage() {
  return null;
}
