-- What the organisation has decided about personal data so far, and what people have asked for.
update organization_privacy_settings settings set
  evidence_retention_days = 1095, worker_notice_acknowledged = true, dpo_user_id = users.id, dpo_contact = 'privacy@demo.example',
  dpo_scope = 'All sites', dpo_effective_from = private.today(settings.organization_id) - 200, dsr_response_days = 30
from users where users.organization_id = settings.organization_id and email = 'admin@demo.example';

insert into privacy_processing_activities (
  organization_id, name_ar, name_en, purpose_ar, purpose_en, data_categories, data_subjects, lawful_basis, recipients,
  retention, rights_mechanism, complaint_route
)
select id, 'كفاءات العاملين', 'Workers'' competence', 'إثبات أن من يعمل مؤهل لعمله', 'To show that whoever works is competent for it.',
  '{الاسم, رقم العامل, الشهادات}', 'العاملون والمقاولون', 'التزام قانوني: قانون العمل', 'جهات التفتيش والعملاء عند الطلب',
  'خمس سنوات بعد انتهاء العمل', 'طلب إلى مسؤول حماية البيانات', 'مركز حماية البيانات الشخصية'
from organizations where organization_code = 'NILE-GATE';

insert into data_subject_requests (organization_id, subject_description, request_type, status, created_by, created_at)
select organization_id, subject, type, request.status, users.id, now() - ago
from (values
  ('employee', 'يطلب عامل اللحام السابق محو بياناته بعد انتهاء عقده.', 'DELETION', 'OPEN', interval '12 days'),
  ('supervisor', 'Copy of all training records of Ramesh Patel', 'ACCESS', 'IN_PROGRESS', interval '4 days')
) request (who, subject, type, status, ago)
join users on email = who || '@demo.example';
