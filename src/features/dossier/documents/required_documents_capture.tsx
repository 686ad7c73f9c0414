import type { RequiredDocumentKind } from '../../../../contract/dossier/required_documents';
import type { JsonMap } from '../../../core/backend/json_map';
import { DayField } from '../../../core/form/day_field';
import { FormPart, useFormMap, useFormResult } from '../../../core/form/form_field';
import type { FormItem } from '../../../core/form/form_item';
import { PhotoField } from '../../../core/form/photo_field';
import { TypedField } from '../../../core/form/typed_field';
import { documentQuestions, requiredDocumentProblems } from './required_documents';
import styles from './required_documents_capture.module.css';

type KindsFor = (values: JsonMap) => readonly RequiredDocumentKind[];

/** The documents that an application must attach; which ones may depend on what else was answered. */
export const requiredDocuments = (kindsFor: KindsFor): FormItem => ({
  kind: 'own',
  view: <RequiredDocumentsCapture kindsFor={kindsFor} />,
  problems: (values) => requiredDocumentProblems(values, kindsFor(values)),
});

const codesOf = (kinds: readonly RequiredDocumentKind[]) => kinds.map(({ code }) => code).join();

function RequiredDocumentsCapture({ kindsFor }: { kindsFor: KindsFor }) {
  const form = useFormMap();
  useFormResult((values) => codesOf(kindsFor(values)));
  return (
    <FormPart name="docs">
      {kindsFor(form.values()).map((kind) => (
        <FormPart key={kind.code} name={kind.code}>
          <DocumentCapture {...kind} />
        </FormPart>
      ))}
    </FormPart>
  );
}

function DocumentCapture(kind: RequiredDocumentKind) {
  const { photo, number, expiry } = documentQuestions(kind);
  return (
    <div className={styles.document}>
      <PhotoField {...photo} />
      <div className={styles.details}>
        <TypedField {...number} />
        {kind.has_expiry && <DayField {...expiry} />}
      </div>
    </div>
  );
}
