import type { ComponentType } from 'react';
import { useStore } from 'zustand';
import { createStore, type StoreApi } from 'zustand/vanilla';
import { useFormField } from '../../../core/form/form_field';
import type { OwnItem } from '../../../core/form/form_item';
import type { Problems } from '../../../core/form/form_map';
import { checkNewPassword, type NewPassword, newPasswordProblems } from './new_password';
import { NewPasswordFields } from './new_password_fields';

/** The password of an account that doesn't exist yet. It stays out of the form, which is kept on the phone. */
export type PasswordStore = StoreApi<NewPassword>;

export const createPasswordStore = (): PasswordStore =>
  createStore(() => ({ password: '', confirmation: '' }));

/** Asks for a new password twice; below it stands which of the rules it meets. */
export const passwordQuestion = (
  store: PasswordStore,
  Rules: ComponentType<{ password: string }>,
): OwnItem => ({
  kind: 'own',
  view: <PasswordQuestion store={store} Rules={Rules} />,
  problems: () => passwordProblems(store.getState()),
});

function passwordProblems(typed: NewPassword): Problems {
  const found = Object.entries(checkNewPassword(typed));
  return Object.fromEntries(
    found.flatMap(([field, problem]) => (problem ? [[field, newPasswordProblems[problem]]] : [])),
  );
}

interface PasswordQuestionProps {
  store: PasswordStore;
  Rules: ComponentType<{ password: string }>;
}

function PasswordQuestion({ store, Rules }: PasswordQuestionProps) {
  const typed = useStore(store);
  const shown = {
    password: useFormField('password').error,
    confirmation: useFormField('confirmation').error,
  };
  // The form doesn't hear of a change here, so that what is still wrong has to be looked up.
  const isStillWrong = passwordProblems(typed);
  return (
    <>
      <NewPasswordFields
        value={typed}
        onChange={(changes) => store.setState(changes)}
        errorOf={(field) => (field in isStillWrong ? shown[field] : null)}
      />
      <Rules password={typed.password} />
    </>
  );
}
