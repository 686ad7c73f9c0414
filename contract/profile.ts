export interface ProfileTables {
  profiles: {
    id: string;
    last_name: string | null;
    middle_name: string | null;
    first_name: string | null;
    phone: string | null;
    email: string | null;
    nationality_code: string | null;
  };
}
