-- An organisation that has begun: NIS2 is being looked at, one incident is being handled, one vulnerability is late.
select set_config('request.jwt.claims', jsonb_build_object('role', 'authenticated', 'sub', auth_user_id)::text, false)
from users where email = 'admin@demo.example';

select save_norva_site_safety_compliance_record(kind, null, fields) from (values
  ('ASSESSMENT', jsonb_build_object(
    'status', 'LEGAL_REVIEW_REQUIRED', 'earlyWarningHours', 24, 'notificationHours', 72, 'finalReportDays', 30,
    'details', '{"entityType": "Contractor", "sector": "Construction", "memberState": "DE", "entityStatus": "UNKNOWN"}'::jsonb
  )),
  ('CONTROL', jsonb_build_object(
    'regulation', 'قانون حماية البيانات الشخصية 151/2020', 'requirementRef', 'م. 7', 'requirementSummary', 'إبلاغ المركز بأي خرق للبيانات الشخصية',
    'norvaControl', 'سجل حوادث الأمن مع مواعيد الإخطار', 'status', 'IMPLEMENTED', 'legalReview', false
  )),
  ('INCIDENT', jsonb_build_object(
    'title', 'Site tablet lost at berth 4', 'detectedAt', now() - interval '20 hours', 'severity', 'MEDIUM',
    'stage', 'CONTAINED', 'reportability', 'REPORTABLE', 'personalDataInvolved', true,
    'description', 'A tablet with worker cards was left in a delivery van.', 'containment', 'Account signed out everywhere, tablet locked.'
  )),
  ('VULNERABILITY', jsonb_build_object(
    'asset', 'Site office router', 'title', 'Firmware two years old', 'severity', 'HIGH', 'status', 'ASSIGNED',
    'deadline', current_date - 3, 'ownerUserId', md5('admin@demo.example')::uuid
  )),
  ('SUPPLIER', jsonb_build_object(
    'name', 'Red Sea Telecom', 'service', 'Site internet', 'criticality', 'MEDIUM', 'reviewDate', current_date + 40,
    'incidentNotificationDuty', true
  )),
  ('EXCEPTION', jsonb_build_object(
    'requirement', 'Two-factor sign-in on the gate kiosk', 'reason', 'Guards wear gloves and carry no phones.',
    'compensatingControl', 'The kiosk opens only the roll call, and a guard is always beside it.',
    'ownerUserId', md5('admin@demo.example')::uuid, 'expiresOn', current_date + 90
  ))
) record (kind, fields);
select set_config('request.jwt.claims', '', false);
