/** Who runs the application and how to reach them, as this build was told. */
export const operatingCompany = {
  name: import.meta.env.VITE_COMPANY_NAME,
  supportEmail: import.meta.env.VITE_SUPPORT_EMAIL,
  supportPhone: import.meta.env.VITE_SUPPORT_PHONE,
};
