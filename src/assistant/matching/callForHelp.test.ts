import { expect, test } from 'vitest'
import { callIn } from './callForHelp'

const lines = (text: string) => text.trim().split(/\s*\n\s*/)

test.each(
  lines(`
    الحقوووني
    زميلي نزل الخزان ومبيردش
    نزل يجيب زميله ومطلعش هو كمان
    عامل اتعور جامد
    واحد وقع من على السلم
    السقالة هتقع
    الكهربا مسكته
    ايده دخلت في المكنة
    اللودر خبط واحد
    ولعت
    شامم ريحة غاز
    طاح من السقالة وما يتحرك
    نبي اسعاف الحين
    أصيب عامل في رأسه
    عامل وقع اعمل ايه
    el7a2ony 7aree2a
    FIRE!!!
    man down
    he's not answering from the tank
    cant breath
    a brick hit him on the head
    my leg is broken
    acid in his eye
    the trench caved in
    crane tipped over
    I smell gas
    we need an ambulance
    what do I do he is bleeding
  `),
)('"%s" is a call for help', (question) => {
  expect(callIn(question)).toBe('CALL')
})

test.each(
  lines(`
    how do I stop the bleeding
    لو حد اتكهرب نعمل ايه؟
    what must be done if a man is trapped?
    سجل حادث: عامل وقع امبارح
    help me
  `),
)('whoever asks "%s" may need help', (question) => {
  expect(callIn(question)).toBe('MENTION')
})

test.each(
  lines(`
    فين صندوق الاسعافات
    عدد المصابيح
    مين وقع على التصريح؟
    هل وقع المدير على التصريح
    ترجم: في حريق
    فحص طفايات الحريق
    انقلاب الونش وهو بيرفع
    التطبيق مش بيرد
    مادة مقاومة للنار
    حفرة من غير حواجز
    write a talk about gas leaks
    do we need explosion-proof lamps?
    when is the next fire drill?
    a worker stood under the load
    worker missing certificate
    a man without a helmet on his head
    the app is not responding
    eye protection
    my shift handover
  `),
)('"%s" is none', (question) => {
  expect(callIn(question)).toBeNull()
})
